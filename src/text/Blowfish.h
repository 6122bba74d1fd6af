// The Blowfish cipher on blocks of 8 bytes, each on its own. Both halves of a block are read low byte first, which
// is the reverse of most other Blowfish programs.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CZamBlowfish
{
public:
    CZamBlowfish(); // without a key
    CZamBlowfish(unsigned char* key, short keyLength);
    void InitializeBlowfish(unsigned char* key, short keyLength); // on top of earlier keys

    // In place. False, with nothing changed, unless the length is a multiple of 8.
    bool Encrypt(unsigned char* buffer, unsigned int length);
    bool Decrypt(unsigned char* buffer, unsigned int length);

protected:
    void Blowfish_encipher(unsigned int* left, unsigned int* right);
    void Blowfish_decipher(unsigned int* left, unsigned int* right);

private:
    static constexpr int kRounds = 16, kWords = kRounds + 2 + 4 * 256;
    static const unsigned int s_pi[kWords];

    unsigned int Mix(unsigned int half) const;

    unsigned int m_p[kRounds + 2];
    unsigned int m_s[4][256];
};
