/*
 * Turns text into Base64 ciphertext and back, working on blocks of 32 bytes. The constructor
 * spreads the key over one round key more than there are rounds; encipher() and decipher() take a
 * single block through them in opposite orders. Encrypt() and Decrypt() do the chaining and the
 * filling around that. Nothing changes after construction, and each call starts its chain again
 * from mStart.
 */
#include "assets/connection/Rijndael.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

#include "base/device/Ciphers.h"

namespace game {
namespace {

// Products of bytes as the cipher has them: polynomials modulo x^8 + x^4 + x^3 + x + 1.
constexpr uint8_t times(uint8_t a, uint8_t b) {
    uint8_t product = 0;
    for (; b; b >>= 1) {
        if (b & 1) product ^= a;
        // Doubles a; a bit pushed out at the top is folded back in with 0x1B. So 0x80 times 2
        // gives 0x1B.
        a = static_cast<uint8_t>(a << 1 ^ (a & 0x80 ? 0x1B : 0));
    }
    return product;
}

// The substitution table and its reverse, worked out from the field arithmetic rather than written
// down.
struct Boxes {
    std::array<uint8_t, 256> forth{}, back{};
    constexpr Boxes() {
        for (unsigned i = 0; i < 256; ++i) {
            auto byte = static_cast<uint8_t>(i), inverse = byte;  // to the power of 254
            // Each round makes the exponent 2e + 1: 1, 3, 7, 15, 31, 63, 127. The squaring after
            // the loop gives 254, which is the inverse; 0 stays 0.
            for (int round = 0; round < 6; ++round) inverse = times(times(inverse, inverse), byte);
            inverse = times(inverse, inverse);
            uint8_t sum = 0x63;
            // Adds the inverse turned by 0 to 4 bits. For 1 that is 0x1F, and with 0x63 the entry
            // becomes 0x7C.
            for (int turn = 0; turn < 5; ++turn) sum ^= std::rotl(inverse, turn);
            forth[i] = sum;
            back[sum] = byte;
        }
    }
};
constexpr Boxes kBoxes;

// A byte's row is its index modulo 4, and its column the index divided by 4. These offsets, in
// columns, belong to blocks of eight columns.
constexpr size_t kShifts[] = {0, 1, 3, 4};  // of the rows

// Each column of four bytes times a matrix whose first row is given.
template <class Block>
void mixColumns(Block& block, const std::array<uint8_t, 4>& row) {
    for (size_t column = 0; column < block.size(); column += 4) {
        std::array<uint8_t, 4> mixed{};
        for (size_t i = 0; i < 4; ++i) {
            for (size_t j = 0; j < 4; ++j) {
                // Each matrix row is the one above moved right by one: 2, 3, 1, 1 is followed by
                // 1, 2, 3, 1. The sums gather in a separate array, because the old column is
                // needed until the end.
                mixed[i] ^= times(block[column + j], row[(j + 4 - i) % 4]);
            }
        }
        std::ranges::copy(mixed, block.begin() + static_cast<ptrdiff_t>(column));
    }
}

// Exclusive or, so adding the same block twice undoes it.
template <class Block>
void add(Block& block, const Block& other) {
    for (size_t i = 0; i < block.size(); ++i) block[i] ^= other[i];
}

}  // namespace

AES256::AES256(const std::string& key, const std::string& iv) {
    if (key.size() != kBlock || iv.size() != kBlock) {
        throw std::invalid_argument("key and start vector must have 32 bytes");
    }
    std::ranges::copy(iv, mStart.begin());
    std::ranges::copy(key, mKeys[0].begin());
    uint8_t constant = 1;
    for (size_t round = 1; round <= kRounds; ++round) {
        const Block& old = mKeys[round - 1];
        Block& made = mKeys[round];
        for (size_t i = 0; i < kBlock; ++i) {
            // The first four bytes build on the last four of the old key, turned by one and
            // substituted: byte 0 takes old[29], byte 3 takes old[28]. The others build on the
            // byte four places before.
            uint8_t before = i < 4 ? kBoxes.forth[old[28 + (i + 1) % 4]] : made[i - 4];
            if (i == 0) before ^= constant;
            // Halfway through the key comes one more substitution, this time without turning.
            if (i >= 16 && i < 20) before = kBoxes.forth[before];
            made[i] = old[i] ^ before;
        }
        // Doubles in the field: 1, 2, 4 up to 0x80 in round 8, then 0x1B in round 9.
        constant = times(constant, 2);
    }
}

void AES256::encipher(Block& block) const {
    add(block, mKeys[0]);
    for (size_t round = 1; round <= kRounds; ++round) {
        Block from = block;
        for (size_t i = 0; i < kBlock; ++i) {
            // Substitutes and shifts in one step: byte 1 comes from 5, byte 2 from 14, byte 29
            // from 1. It reads a copy, as bytes already overwritten are still needed.
            block[i] = kBoxes.forth[from[(i + 4 * kShifts[i % 4]) % kBlock]];
        }
        // The last round doesn't mix; decipher() skips the same one.
        if (round < kRounds) mixColumns(block, {2, 3, 1, 1});
        add(block, mKeys[round]);
    }
}

void AES256::decipher(Block& block) const {
    for (size_t round = kRounds; round > 0; --round) {
        add(block, mKeys[round]);
        // The matrix that undoes the one of encipher().
        if (round < kRounds) mixColumns(block, {14, 11, 13, 9});
        Block from = block;
        for (size_t i = 0; i < kBlock; ++i) {
            // Writes to the place that encipher() read from, which reverses the shift.
            block[(i + 4 * kShifts[i % 4]) % kBlock] = kBoxes.back[from[i]];
        }
    }
    add(block, mKeys[0]);
}

std::string AES256::Encrypt(const std::string& text) const {
    // Always 1 to 32: a text of 30 bytes gets two bytes of value 2, one of 32 a whole block more.
    // So there is always a last byte that tells how much to take off.
    size_t filling = kBlock - text.size() % kBlock;
    std::string bytes = text + std::string(filling, static_cast<char>(filling));
    Block block = mStart;
    for (size_t at = 0; at < bytes.size(); at += kBlock) {
        // At this point the block holds the previous ciphertext, or mStart for the first.
        for (size_t i = 0; i < kBlock; ++i) block[i] ^= static_cast<uint8_t>(bytes[at + i]);
        encipher(block);
        std::ranges::copy(block, bytes.begin() + static_cast<ptrdiff_t>(at));
    }
    return Base64::FromBytes(bytes);
}

std::string AES256::Decrypt(const std::string& text) const {
    std::string bytes = Base64::ConvertToBytes(text);
    Block before = mStart;
    for (size_t at = 0; at + kBlock <= bytes.size(); at += kBlock) {
        // Kept aside, because the text is deciphered in place and the next block needs this one's
        // ciphertext.
        Block enciphered;
        std::copy_n(bytes.begin() + static_cast<ptrdiff_t>(at), kBlock, enciphered.begin());
        Block block = enciphered;
        decipher(block);
        add(block, before);
        std::ranges::copy(block, bytes.begin() + static_cast<ptrdiff_t>(at));
        before = enciphered;
    }
    size_t filling = bytes.empty() ? 0 : static_cast<uint8_t>(bytes.back());
    // Refuses empty input, a broken last block, which the loop left as it was, and a wrong
    // filling. The range is tested before the filling is compared.
    bool isWhole = bytes.size() % kBlock == 0 && filling >= 1 && filling <= kBlock &&
                   bytes.ends_with(std::string(filling, static_cast<char>(filling)));
    if (!isWhole) throw std::invalid_argument("the text can't be deciphered");
    bytes.resize(bytes.size() - filling);
    return bytes;
}

}  // namespace game
