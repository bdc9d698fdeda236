#!/usr/bin/env python3
"""Makes the pictures of all drawings, three pixels for each of their units: pictures.py DATA OUTPUT

Each is kept by what is drawn, beside the compiler's cache: another clone only copies it.
"""
import concurrent.futures
import hashlib
import os
import pathlib
import shutil
import subprocess
import sys

data, output = map(pathlib.Path, sys.argv[1:])
cache = pathlib.Path(os.environ.get('XDG_CACHE_HOME') or pathlib.Path.home() / '.cache', 'zimzim')
cache.mkdir(parents=True, exist_ok=True)


def make(drawing):
    kept = cache / (hashlib.sha256(drawing.read_bytes()).hexdigest() + '.png')
    if not kept.exists():
        unfinished = '%s.%d.%s' % (kept, os.getpid(), drawing.stem)
        subprocess.run(['rsvg-convert', '--zoom', '3', '--output', unfinished, drawing], check=True)
        os.replace(unfinished, kept)
    picture = output / drawing.relative_to(data).with_suffix('.png')
    picture.parent.mkdir(parents=True, exist_ok=True)
    shutil.copyfile(kept, picture)


with concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as pool:
    list(pool.map(make, data.rglob('*.svg')))
