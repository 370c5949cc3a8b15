#pragma once

#include <string>

namespace engine {

// A page or style sheet in UTF-8, whichever encoding names itself in the answer's Content-Type or
// else in the file. One that names none is taken as it is. A broken byte becomes U+FFFD. A
// byte-order mark is left out: it would be a first line, or spoil the first rule.
std::string toUtf8(std::string file, const std::string& contentType);

}  // namespace engine
