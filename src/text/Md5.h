// MD5 whose beginning is shifted by a seed; with seed 0 it is plain MD5.
#pragma once

#include "ZAMCommon.h"

struct ZAM_MD5_CTX
{
    unsigned int bits[2]; // of input so far, the low word first
    unsigned int state[4];
    unsigned char buffer[64]; // the block that is not whole yet
    unsigned char digest[16]; // there after ZAM_MD5Final
};

extern "C" {
AFX_EXT_CLASS void ZAM_MD5Init(ZAM_MD5_CTX*, unsigned int seed);
AFX_EXT_CLASS void ZAM_MD5Update(ZAM_MD5_CTX*, const unsigned char* input, unsigned int length);
AFX_EXT_CLASS void ZAM_MD5Final(ZAM_MD5_CTX*);
}
