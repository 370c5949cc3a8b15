#pragma once

#include <optional>
#include <string>

namespace engine {

// How the program names itself to servers. Many firewalls let nobody pass who doesn't.
constexpr const char* kUserAgent = "City";

// The parts of an address that a connection needs.
struct Url {
    std::string scheme;  // in small letters
    std::string host;    // an IPv6 address without its brackets
    std::string port;    // empty if it isn't said
    std::string target;  // path and query

    bool isThisDevice() const;  // "localhost" or a loopback address in numbers
};

std::optional<Url> parseUrl(const std::string& text);

// For a query or a form: all but letters, digits and "-._~" as %XX.
std::string percentEscaped(const std::string& text);
std::string percentUnescaped(const std::string& text);

// What an address on a page leads to; empty if that makes no sense.
std::string joinUrl(const std::string& page, const std::string& link);

}  // namespace engine
