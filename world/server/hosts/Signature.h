#pragma once

#include <string>
#include <string_view>

// Shows that a text comes from somebody who has the key.
namespace world::Signature {

std::string randomDigits(size_t count);                       // hexadecimal, and not to be guessed
std::string keyIn(const std::string& file);                   // made if there is none
std::string of(std::string_view text, std::string_view key);  // hexadecimal digits
bool isSame(std::string_view one, std::string_view other);    // its time doesn't tell how nearly

}  // namespace world::Signature
