#include "assets/framework/Notifications.h"

#include <sstream>
#include <vector>

#include "engine/io/Files.h"

namespace game {
namespace {

std::vector<std::string> split(const std::string& text, char at) {
    std::vector<std::string> pieces;
    std::istringstream all(text + at);
    for (std::string piece; std::getline(all, piece, at);) pieces.push_back(piece);
    return pieces;
}

void replace(std::string& text, const std::string& from, char to) {
    for (size_t at = 0; (at = text.find(from, at)) != text.npos; ++at) {
        text.replace(at, from.size(), 1, to);
    }
}

}  // namespace

void Notifications::SetURLSchemeReceiver(Receiver receiver) {
    mReceiver = std::move(receiver);
    auto waiting = engine::files::read(mFile);
    if (!waiting) return;
    engine::files::remove(mFile);
    mReceiver(ReadURLScheme(*waiting));
}

void Notifications::OnNativeEvent(const std::string& param) {
    constexpr std::string_view kKey = "URLScheme:";
    if (!param.starts_with(kKey) || !mReceiver) return;
    engine::files::remove(mFile);
    mReceiver(ReadURLScheme(param.substr(kKey.size())));
}

Notifications::Parameters Notifications::ReadURLScheme(const std::string& url) {
    Parameters parameters;
    std::vector<std::string> parts = split(url, '/');
    if (parts.size() < 3) return parameters;
    std::string rest = parts[2];
    for (auto [code, character] : {std::pair("%3F", '?'), {"%3D", '='}, {"%26", '&'}}) {
        replace(rest, code, character);
    }
    parts = split(rest, '?');
    if (parts.size() < 2) return parameters;
    for (const std::string& item : split(parts[1], '&')) {
        std::vector<std::string> pair = split(item, '=');
        if (pair.size() > 1) parameters[pair[0]] = pair[1];
    }
    return parameters;
}

}  // namespace game
