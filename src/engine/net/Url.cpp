/*
 * Takes web addresses apart, escapes them and joins links to pages, leaving the parsing to
 * libcurl. Handle wraps one curl address: parseUrl() fills it once and reads the parts out, while
 * joinUrl() sets the page and then the link on the same handle, so that curl resolves one against
 * the other. Failure shows as nullopt or an empty string, not as an exception.
 */
#include "engine/net/Url.h"

#include <arpa/inet.h>
#include <curl/curl.h>

#include <memory>

namespace engine {
namespace {

// An address that is being taken apart or put together.
class Handle {
public:
    // Added to one that is there already, it is a link on that page.
    bool set(const std::string& text) {
        // c_str() ends at the first zero byte, so a text holding one would be judged by its
        // beginning alone; it is refused instead.
        return text.find('\0') == text.npos && curl_url_set(mUrl.get(), CURLUPART_URL, text.c_str(),
                                                            CURLU_NON_SUPPORT_SCHEME) == CURLUE_OK;
    }
    // A part that the address lacks comes back as an empty string. Curl allocates what it finds,
    // so it is copied and then freed here.
    std::string get(CURLUPart which) const {
        char* found = nullptr;
        curl_url_get(mUrl.get(), which, &found, 0);
        std::string part = found ? found : "";
        curl_free(found);
        return part;
    }

private:
    std::unique_ptr<CURLU, void (*)(CURLU*)> mUrl{curl_url(), curl_url_cleanup};
};

}  // namespace

bool Url::isThisDevice() const {
    in_addr four{};
    in6_addr six{};
    if (inet_pton(AF_INET, host.c_str(), &four) == 1) return ntohl(four.s_addr) >> 24 == 127;
    if (inet_pton(AF_INET6, host.c_str(), &six) == 1) return IN6_IS_ADDR_LOOPBACK(&six);
    return host == "localhost";
}

std::optional<Url> parseUrl(const std::string& text) {
    Handle url;
    if (!url.set(text)) return std::nullopt;
    Url parts{url.get(CURLUPART_SCHEME), url.get(CURLUPART_HOST), url.get(CURLUPART_PORT),
              url.get(CURLUPART_PATH)};
    // "[::1]" becomes "::1", the form that inet_pton() and a resolver take.
    if (parts.host.starts_with('[')) parts.host = parts.host.substr(1, parts.host.size() - 2);
    if (std::string query = url.get(CURLUPART_QUERY); !query.empty()) parts.target += "?" + query;
    return parts;
}

std::string percentEscaped(const std::string& text) {
    char* escaped = curl_easy_escape(nullptr, text.c_str(), static_cast<int>(text.size()));
    std::string result = escaped ? escaped : "";
    curl_free(escaped);
    return result;
}

std::string percentUnescaped(const std::string& text) {
    int length = 0;
    char* plain = curl_easy_unescape(nullptr, text.c_str(), static_cast<int>(text.size()), &length);
    std::string result(plain ? plain : "", plain ? static_cast<size_t>(length) : 0);
    curl_free(plain);
    return result;
}

std::string joinUrl(const std::string& page, const std::string& link) {
    // A colon ahead of any slash, question mark or hash ends a scheme: "mailto:x" is returned
    // untouched, while in "/a:b" the slash comes first and the link is resolved against the page.
    size_t scheme = link.find_first_of(":/?#");
    if (scheme != link.npos && scheme > 0 && link[scheme] == ':') return link;
    if (link.starts_with('#')) return page.substr(0, page.find('#')) + link;
    Handle url;
    bool isGood = url.set(page) && (link.empty() || url.set(link));
    return isGood ? url.get(CURLUPART_URL) : "";
}

}  // namespace engine
