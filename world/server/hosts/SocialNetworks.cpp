/*
 * Gives out tokens that carry their own end and a signature, so that none has to be stored:
 * proves() reads the end from the token, builds the token anew for the account and compares the
 * two.
 */
#include "server/hosts/SocialNetworks.h"

#include <charconv>
#include <cstdint>
#include <ctime>

#include "server/hosts/Signature.h"

namespace world {
namespace {

// In seconds: a token issued at 1735656600 holds until 1735657200.
constexpr std::int64_t kLifetime = 600;

}  // namespace

SocialNetworks::SocialNetworks(const std::string& folder)
    : mKey(Signature::keyIn(folder + "/networks.key")) {}

// "1735657200.a1b2...": until when it holds, and the signature of that and the account.
std::string SocialNetworks::tokenFor(const std::string& account, std::int64_t end) const {
    std::string token = std::to_string(end) + ".";
    return token + Signature::of(token + account, mKey);
}

std::string SocialNetworks::issueToken(const std::string& network,
                                       const std::string& userId) const {
    return tokenFor(network + ":" + userId, std::time(nullptr) + kLifetime);
}

bool SocialNetworks::proves(const std::string& token, const std::string& account) const {
    std::int64_t end = 0;
    // Reading stops at the dot. Without a number in front, end stays 0, which is long past, so the
    // token proves nothing.
    std::from_chars(token.data(), token.data() + token.size(), end);
    return std::time(nullptr) < end && Signature::isSame(token, tokenFor(account, end));
}

}  // namespace world
