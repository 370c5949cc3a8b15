#pragma once

#include <litehtml/litehtml.h>

#include <string>
#include <string_view>

// The page library takes whatever it is given, however long that lasts and however deep it goes.
// What is here stops it, by throwing a PageError.
namespace engine {

// The processor time that one piece of work on a page may take. Some pages double theirs with
// every line, in more ways than could be looked for.
class Patience {
public:
    void begin(double seconds);
    void end() { mUntil = 0; }
    void spend();  // for every small step

private:
    double mUntil = 0;
    unsigned mSteps = 0;
};

// Before the library sees them.
void checkHtml(const std::string& html);
void checkStyles(std::string_view css);

// The library's element for a tag, with an eye on the time and on the size of tables.
litehtml::element::ptr makeWatchedElement(std::string_view tag,
                                          const litehtml::document::ptr& document,
                                          Patience& patience);

}  // namespace engine
