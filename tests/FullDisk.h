#pragma once
#include <csignal>
#include <sys/resource.h>

// For as long as it stands, files can be made and read, and nothing can be written into them.
class FullDisk {
public:
    FullDisk()
    {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &m_Before);
        rlimit none { .rlim_cur = 0, .rlim_max = m_Before.rlim_max };
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_Before); }

private:
    rlimit m_Before;
};
