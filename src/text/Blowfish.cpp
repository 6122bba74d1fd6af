#include "text/Blowfish.h"

CZamBlowfish::CZamBlowfish()
{
    memcpy(m_p, s_pi, sizeof m_p);
    memcpy(m_s, s_pi + std::size(m_p), sizeof m_s);
}

CZamBlowfish::CZamBlowfish(unsigned char* key, short keyLength) : CZamBlowfish() { InitializeBlowfish(key, keyLength); }

void CZamBlowfish::InitializeBlowfish(unsigned char* key, short keyLength)
{
    if (!key || keyLength < 1)
        return;
    int at = 0;
    for (unsigned int& word : m_p) {
        unsigned int part = 0;
        for (int i = 0; i < 4; ++i, at = (at + 1) % keyLength)
            part = part << 8 | key[at];
        word ^= part;
    }
    // The tables are replaced by what they make of nothing, one block after the other.
    unsigned int left = 0, right = 0;
    const auto replace = [&](unsigned int* words, int count) {
        for (int i = 0; i < count; i += 2) {
            Blowfish_encipher(&left, &right);
            words[i] = left;
            words[i + 1] = right;
        }
    };
    replace(m_p, std::size(m_p));
    for (auto& box : m_s)
        replace(box, std::size(box));
}

unsigned int CZamBlowfish::Mix(unsigned int half) const
{
    return ((m_s[0][half >> 24] + m_s[1][half >> 16 & 255]) ^ m_s[2][half >> 8 & 255]) + m_s[3][half & 255];
}

void CZamBlowfish::Blowfish_encipher(unsigned int* left, unsigned int* right)
{
    unsigned int l = *left, r = *right;
    for (int round = 0; round < kRounds; round += 2) {
        l ^= m_p[round];
        r ^= Mix(l) ^ m_p[round + 1];
        l ^= Mix(r);
    }
    *left = r ^ m_p[kRounds + 1];
    *right = l ^ m_p[kRounds];
}

void CZamBlowfish::Blowfish_decipher(unsigned int* left, unsigned int* right)
{
    unsigned int l = *left, r = *right;
    for (int round = kRounds + 1; round > 1; round -= 2) {
        l ^= m_p[round];
        r ^= Mix(l) ^ m_p[round - 1];
        l ^= Mix(r);
    }
    *left = r ^ m_p[0];
    *right = l ^ m_p[1];
}

// The two halves of a block as they stand in memory.
template <class Change> static bool eachBlock(unsigned char* buffer, unsigned int length, Change change)
{
    if (length % 8)
        return false;
    for (unsigned int i = 0; i < length; i += 8) {
        unsigned int halves[2];
        memcpy(halves, buffer + i, sizeof halves);
        change(&halves[0], &halves[1]);
        memcpy(buffer + i, halves, sizeof halves);
    }
    return true;
}

bool CZamBlowfish::Encrypt(unsigned char* buffer, unsigned int length)
{
    return eachBlock(buffer, length, [this](unsigned int* l, unsigned int* r) { Blowfish_encipher(l, r); });
}

bool CZamBlowfish::Decrypt(unsigned char* buffer, unsigned int length)
{
    return eachBlock(buffer, length, [this](unsigned int* l, unsigned int* r) { Blowfish_decipher(l, r); });
}
