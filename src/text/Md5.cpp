#include "text/Md5.h"

#include <array>
#include <bit>

namespace {

// Part of what a digest means: digests can be compared only where these are the same.
constexpr unsigned int kSeedFactors[4] = {3, 5, 7, 11};

constexpr auto kSines = [] {
    std::array<unsigned int, 64> words {};
    for (int i = 0; i < 64; ++i)
        words[i] = static_cast<unsigned int>(__builtin_fabs(__builtin_sin(i + 1)) * 0x1p32);
    return words;
}();

// Each round of 16 steps has its own function, four shifts, and an order in which it takes the words.
constexpr int kShifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
constexpr int kFirstWord[4] = {0, 1, 5, 0}, kNextWord[4] = {1, 5, 3, 7};

constexpr unsigned int mixed(int round, unsigned int b, unsigned int c, unsigned int d)
{
    switch (round) {
    case 0: return (b & c) | (~b & d);
    case 1: return (b & d) | (c & ~d);
    case 2: return b ^ c ^ d;
    default: return c ^ (b | ~d);
    }
}

void takeBlock(unsigned int (&state)[4], const unsigned char* block)
{
    unsigned int words[16];
    memcpy(words, block, sizeof words);
    auto [a, b, c, d] = state;
    for (int step = 0; step < 64; ++step) {
        const int round = step / 16;
        const unsigned int word = words[(kFirstWord[round] + step * kNextWord[round]) % 16];
        const unsigned int turned =
            std::rotl(a + mixed(round, b, c, d) + word + kSines[step], kShifts[round][step % 4]);
        a = std::exchange(d, std::exchange(c, std::exchange(b, b + turned)));
    }
    state[0] += a;
    state[1] += b;
    state[2] += c;
    state[3] += d;
}

}

void ZAM_MD5Init(ZAM_MD5_CTX* context, unsigned int seed)
{
    constexpr unsigned int kStart[4] = {0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476};
    *context = {};
    for (int i = 0; i < 4; ++i)
        context->state[i] = kStart[i] + seed * kSeedFactors[i];
}

void ZAM_MD5Update(ZAM_MD5_CTX* context, const unsigned char* input, unsigned int length)
{
    unsigned int filled = context->bits[0] / 8 % 64;
    const unsigned long long bits = (static_cast<unsigned long long>(context->bits[1]) << 32 | context->bits[0])
                                    + static_cast<unsigned long long>(length) * 8;
    context->bits[0] = static_cast<unsigned int>(bits);
    context->bits[1] = static_cast<unsigned int>(bits >> 32);
    while (length) {
        const unsigned int part = std::min(length, 64 - filled);
        memcpy(context->buffer + filled, input, part);
        input += part;
        length -= part;
        filled = (filled + part) % 64;
        if (!filled)
            takeBlock(context->state, context->buffer);
    }
}

void ZAM_MD5Final(ZAM_MD5_CTX* context)
{
    static constexpr unsigned char kPadding[64] = {0x80};
    unsigned char length[8];
    memcpy(length, context->bits, sizeof length);
    const unsigned int filled = context->bits[0] / 8 % 64;
    ZAM_MD5Update(context, kPadding, (filled < 56 ? 56 : 120) - filled);
    ZAM_MD5Update(context, length, sizeof length);
    memcpy(context->digest, context->state, sizeof context->digest);
}
