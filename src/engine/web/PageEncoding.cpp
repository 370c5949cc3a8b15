#include "engine/web/PageEncoding.h"

#include <iconv.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <string_view>

#include "engine/core/Utf.h"

namespace engine {
namespace {

constexpr size_t kHead = 4096;  // bytes in which a page names its encoding

std::string inSmallLetters(std::string_view text) {
    std::string small(text);
    std::ranges::transform(small, small.begin(),
                           [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    return small;
}

// What follows "charset", as in "text/html; charset=Shift_JIS". Only what a name may be made of,
// for iconv reads more into the rest.
std::string charsetIn(std::string_view text) {
    constexpr std::string_view kCharset = "charset", kAround = " \t\r\n='\"";
    const size_t at = text.find(kCharset);
    if (at == text.npos) return "";
    text.remove_prefix(at + kCharset.size());
    text.remove_prefix(std::min(text.find_first_not_of(kAround), text.size()));
    return std::string(
        text.substr(0, text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-_:.")));
}

std::string charsetOfFile(std::string_view file) {
    const std::string head = inSmallLetters(file.substr(0, kHead));
    if (head.starts_with("@charset")) return charsetIn(head.substr(0, head.find(';')));
    for (size_t at = 0; (at = head.find('<', at)) != head.npos; ++at) {
        const std::string_view rest = std::string_view(head).substr(at);
        if (rest.starts_with("<!--")) at = std::min(head.find("-->", at), head.size() - 1);
        if (!rest.starts_with("<meta")) continue;
        const std::string name = charsetIn(rest.substr(0, rest.find('>')));
        if (!name.empty() && !name.starts_with("utf-16")) return name;  // or it couldn't be read
    }
    return "";
}

// What pages mean by those names has more characters than the standards do.
std::string meantBy(const std::string& charset) {
    if (charset == "shift_jis" || charset == "shift-jis" || charset.ends_with("sjis"))
        return "CP932";
    if (charset == "euc-jp" || charset == "x-euc-jp") return "EUC-JP-MS";
    return charset;
}

}  // namespace

std::string toUtf8(std::string file, const std::string& contentType) {
    const std::string_view unmarked = withoutByteOrderMark(file);
    if (unmarked.size() < file.size()) return std::string(unmarked);
    std::string charset = charsetIn(inSmallLetters(contentType));
    if (charset.empty()) charset = charsetOfFile(file);
    if (charset.empty() || charset == "utf-8" || charset == "utf8") return file;
    iconv_t converter = iconv_open("UTF-8", meantBy(charset).c_str());
    if (converter == iconv_t(-1)) return file;

    std::string text;
    std::array<char, 4096> piece;
    char* from = file.data();
    for (size_t left = file.size(); left > 0;) {
        char* to = piece.data();
        size_t room = piece.size();
        const bool isStopped = iconv(converter, &from, &left, &to, &room) == size_t(-1);
        text.append(piece.data(), to);
        if (!isStopped || errno == E2BIG || left == 0) continue;  // some fail after the last byte
        text += "\uFFFD";
        ++from;
        --left;
    }
    iconv_close(converter);
    return text;
}

}  // namespace engine
