#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "base/Game.h"
#include "engine/gfx/Painter.h"
#include "engine/io/Archive.h"
#include "engine/net/Http.h"

namespace game::Lib {

// A request that has no answer, or one of another status than 200.
class HttpRequestErrorException : public std::runtime_error {
public:
    HttpRequestErrorException(std::shared_ptr<const HttpExchange> request, std::string text);
    std::string ToString() const;

    std::string RawErrorMessage;  // the transport's; empty if there is an answer
    bool HasResponse;
    std::string Text;
    int StatusCode;
    HttpHeaders ResponseHeaders;
    std::shared_ptr<const HttpExchange> WebRequest;
};

// One HTTP request as a routine: it is sent when that starts, and given up when its bag ends. It
// gives its result or throws. A reporter hears the download's progress, from 0 to 1, every frame.
class ObservableWebRequest {
public:
    using Progress = std::function<void(float)>;
    using Request = std::shared_ptr<const HttpExchange>;
    using Bundle = std::shared_ptr<const Archive>;  // null: what came is no bundle, or another one
    using Data = std::vector<uint8_t>;
    using Hash128 = std::array<uint32_t, 4>;
    // With a file among its parts it goes as "multipart/form-data", else URL-encoded.
    struct Form {
        std::vector<FormPart> parts;
    };
    // There is no time limit unless the caller gives one: seconds without a byte either way.
    struct Url {
        Url(std::string address, double silenceLimit = 0)
            : address(std::move(address)), silenceLimit(silenceLimit) {}
        std::string address;
        double silenceLimit;
    };

    static Routine<Request> GetWebRequest(const Url& url, Progress progress);
    static Routine<std::string> Get(const Url& url, Progress progress);
    static Routine<SpritePtr> GetTexture(const Url& url, Progress progress);

    // A text is sent percent-escaped, bytes as they are.
    static Routine<std::string> Post(const Url& url, const std::string& text, Progress progress);
    static Routine<std::string> Post(const Url& url, const std::string& text,
                                     const HttpHeaders& headers, Progress progress);
    static Routine<std::string> Post(const Url& url, const Form& form, Progress progress);
    static Routine<std::string> Post(const Url& url, const Form& form, const HttpHeaders& headers,
                                     Progress progress);
    static Routine<Data> Post(const Url& url, const Data& bytes, const HttpHeaders& headers,
                              Progress progress);
    static Routine<Data> PostBytes(const Url& url, const std::string& text,
                                   const HttpHeaders& headers, Progress progress);
    static Routine<Request> PostWebRequest(const Url& url, const std::string& text,
                                           Progress progress);
    static Routine<Request> PostWebRequest(const Url& url, const std::string& text,
                                           const HttpHeaders& headers, Progress progress);
    static Routine<Request> PostWebRequest(const Url& url, const Form& form, Progress progress);

    // A CRC of 0 isn't checked. With a version or a hash, the bundle is kept for the next time.
    static Routine<Bundle> GetAssetBundle(const Url& url, Progress progress);
    static Routine<Bundle> GetAssetBundle(const Url& url, uint32_t crc, Progress progress);
    static Routine<Bundle> GetAssetBundle(const Url& url, uint32_t version, uint32_t crc,
                                          Progress progress);
    static Routine<Bundle> GetAssetBundle(const Url& url, const Hash128& hash, uint32_t crc,
                                          Progress progress);

private:
    static Routine<Request> Fetch(HttpRequest request, Progress progress);
    static Routine<std::string> FetchText(HttpRequest request, Progress progress);
    static Routine<Data> FetchByte(HttpRequest request, Progress progress);
    static Routine<SpritePtr> FetchTexture(HttpRequest request, Progress progress);
    // An empty edition isn't kept.
    static Routine<Bundle> FetchAssetBundle(HttpRequest request, std::string edition, uint32_t crc,
                                            Progress progress);
};

}  // namespace game::Lib
