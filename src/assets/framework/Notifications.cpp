/*
 * Delivers the address by which the game was opened, split into its parameters. An address comes
 * either from the observer or from a file left waiting, and both go through one handler, which
 * removes the file before it parses. The parser and the debug writer share one table of codes and
 * use it in opposite directions.
 */
#include "assets/framework/Notifications.h"

#include <boost/algorithm/string/replace.hpp>

#include "assets/framework/Pieces.h"
#include "engine/io/Files.h"

namespace game {
namespace {

constexpr std::pair<const char*, const char*> kCodes[] = {{"%3F", "?"}, {"%3D", "="}, {"%26", "&"}};

}  // namespace

void Notifications::SetURLSchemeReceiver(Receiver receiver) {
    auto handOver = [file = mFile, receiver = std::move(receiver)](const std::string& url) {
        engine::files::remove(file);
        if (receiver) receiver(ReadURLScheme(url));
    };
    observerMethod("URLScheme", handOver);
    if (auto waiting = engine::files::read(mFile)) handOver(*waiting);
}

void Notifications::Debug_WriteURLScheme(std::string rawUrl) const {
    for (auto [code, character] : kCodes) boost::replace_all(rawUrl, character, code);
    engine::files::write(mFile, rawUrl + "\n");
}

Notifications::Parameters Notifications::ReadURLScheme(const std::string& url) {
    Parameters parameters;
    std::vector<std::string> parts = piecesOf(url, '/');
    if (parts.size() < 3) return parameters;
    std::string rest = parts[2];
    for (auto [code, character] : kCodes) boost::replace_all(rest, code, character);
    parts = piecesOf(rest, '?');
    if (parts.size() < 2) return parameters;
    for (const std::string& item : piecesOf(parts[1], '&')) {
        std::vector<std::string> pair = piecesOf(item, '=');
        if (pair.size() > 1) parameters[pair[0]] = pair[1];
    }
    return parameters;
}

}  // namespace game
