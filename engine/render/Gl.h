#pragma once
// The GL functions themselves. Only .cpp files of engine/ include this.
#define GL_GLEXT_PROTOTYPES
#include <GL/glcorearb.h>
