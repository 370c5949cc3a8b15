/*
 * Converts short pages from Shift_JIS, EUC-JP or UTF-8 into UTF-8 and checks which name decides: a
 * byte order mark beats the header, the header beats the name inside the file, and UTF-8 is taken
 * when neither gives a usable one.
 */
#include "engine/web/PageEncoding.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(PageEncoding, IsTheOneThatTheAnswerOrElseTheFileNames) {
    // 花①, of which the standards have only the first
    const std::string sjis = "\x89\xD4\x87\x40", euc = "\xB2\xD6\xAD\xA1", utf8 = "花①";
    // A name inside an HTML comment does not count, and neither does utf-16, since a page whose
    // meta tag can be read byte by byte is not written in it.
    const struct {
        std::string header, before, written;
    } rows[] = {
        {"text/html; charset=Shift_JIS", "", sjis},
        {"Text/HTML;CharSet=\"x-sjis\"", "<meta charset=utf-8>", sjis},
        {"text/html", "<!DOCTYPE html><head><META CHARSET='x-euc-jp'>", euc},
        {"",
         "<!-- <meta charset=euc-jp> --><meta name=a content=b><meta http-equiv=Content-Type "
         "content=\"text/html; charset=shift_jis\">",
         sjis},
        {"text/css", "@charset \"EUC-JP\";", euc},
        {"text/html; charset=utf-8", "<meta charset=shift_jis>", utf8},
        {"text/html", "<meta charset=utf-16>", utf8},
        {"text/html; charset=/etc/passwd", "", utf8},
        {"text/html; charset=nobodys", "", utf8},
        {"", "", utf8},
    };
    for (const auto& row : rows)
        EXPECT_EQ(toUtf8(row.before + row.written, row.header), row.before + utf8)
            << row.header << row.before;
    // The mark itself is dropped from the result.
    EXPECT_EQ(toUtf8("\xEF\xBB\xBF" + utf8, "text/html; charset=shift_jis"), utf8);
}

TEST(PageEncoding, ABrokenByteEndsNothing) {
    std::string page, expected;
    for (int i = 0; i < 3000; ++i) {  // longer than any piece
        // 0x89 opens a pair that "<" cannot finish, so one U+FFFD must stand for it and the tag
        // must stay whole.
        page += "\x89\xD4\x89<b>";
        expected += "花\uFFFD<b>";
    }
    EXPECT_EQ(toUtf8(page + "\x89", "charset=shift_jis"), expected + "\uFFFD");
    EXPECT_EQ(toUtf8("<p>\xB2\xD6\xFF\xB2\xD6", "charset=euc-jp"), "<p>花\uFFFD花");
    // Debian 12's C library reads this, and refuses it then; Debian 13's refuses it at once.
    EXPECT_THAT(toUtf8("<p>\xA2\xE8", "charset=uhc"), testing::StartsWith("<p>"));
}
