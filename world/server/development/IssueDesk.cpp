/*
 * Accepts three kinds of POST. A ticket is a form whose fields and picture are written to a new
 * numbered folder; an upload yields a token, and an issue may name only tokens handed out before,
 * so its uploads come first. The tokens and the issue counter live in memory, while ticket numbers
 * are read off the disk. A refusal is thrown as Refused at whatever depth it arises, and answer()
 * turns it into a status and a line of text.
 */
#include "server/development/IssueDesk.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <charconv>

#include "engine/io/Files.h"

namespace world {
namespace {

namespace json = boost::json;

constexpr std::string_view kKey = "5a3c9e17b04d86f2a1c7e3059b8d4f6012ae7c93";  // made up
constexpr const char* kFields[] = {"subject",       "comment",        "scene_data",
                                   "option_data",   "dump_log",       "device_data",
                                   "timeline_num",  "timeline_0",     "override_project_id",
                                   "create_ticket", "dont_show_html", "is_upload_screenshot"};

// It is not derived from std::exception, so the catch in takeIssue() lets it pass and its 422 is
// not turned into a 400.
struct Refused {
    int status;
    std::string why;
};

// Gives what stands before the mark, and leaves what is behind it.
std::string_view cut(std::string_view& rest, std::string_view mark) {
    // Without the mark everything is given and the rest becomes empty. Cutting "a=1&b=2" at "&"
    // gives "a=1" and leaves "b=2".
    size_t at = rest.find(mark);
    std::string_view before = rest.substr(0, at);
    rest.remove_prefix(at == rest.npos ? rest.size() : at + mark.size());
    return before;
}

std::string unescaped(std::string_view escaped) {
    std::string plain;
    for (size_t i = 0; i < escaped.size(); ++i) {
        if (escaped[i] != '%') {
            plain += escaped[i] == '+' ? ' ' : escaped[i];
            continue;
        }
        std::string_view digits = escaped.substr(i + 1, 2);
        unsigned char byte = 0;
        // Both digits must be used up: "%2B" becomes "+", while "%2" at the end or "%2x" stops
        // after one digit and is refused.
        if (std::from_chars(digits.begin(), digits.end(), byte, 16).ptr - digits.begin() != 2)
            throw Refused{400, "a broken escape"};
        plain += static_cast<char>(byte);
        i += 2;
    }
    return plain;
}

// The fields of either kind of form, in their order; of a file, its name.
struct Form {
    explicit Form(const HttpRequest& request) {
        std::string_view type = request.contentType, body = request.body;
        if (type.starts_with("application/x-www-form-urlencoded")) {
            while (!body.empty()) {
                std::string_view value = cut(body, "&");
                std::string name = unescaped(cut(value, "="));
                fields[name] = unescaped(value);
            }
        } else if (cut(type, "; boundary=") == "multipart/form-data" && !type.empty()) {
            std::string boundary = "--" + std::string(type);
            cut(body, boundary);
            while (body.starts_with("\r\n")) readPart(cut(body, "\r\n" + boundary));
            // After a boundary, a line break announces another part and "--" the end, so a body
            // that is cut short is refused here.
            if (!body.starts_with("--")) throw Refused{400, "the form has no end"};
        } else {
            throw Refused{415, "it is no form"};
        }
    }
    void readPart(std::string_view part) {
        std::string_view head = cut(part, "\r\n\r\n");
        cut(head, "; name=\"");
        std::string_view name = cut(head, "\"");
        // If the file name's mark is missing, cut() empties head, so a plain field fails the
        // second test. A file passes both only when its file name directly follows the field's
        // name.
        bool isFile = cut(head, "; filename=\"").empty() && !head.empty();
        fields[name] = isFile ? cut(head, "\"") : part;
        if (isFile && name == "screen_shot") picture = part;
    }

    json::object fields;
    // Points into the request's body, so the form must not outlive the request.
    std::string_view picture;
};

void checkAccess(const HttpRequest& request, std::string_view type) {
    std::string_view query = request.target;
    cut(query, "?key=");
    if (query != kKey) throw Refused{401, "a wrong key"};
    if (request.contentType != type) throw Refused{406, "a wrong content type"};
}

}  // namespace

std::string IssueDesk::pathOf(const HttpRequest& request) {
    std::string path = request.target.substr(0, request.target.find('?'));
    bool isKnown = path == kTickets || path == kUploads || path == kIssues;
    return request.method == "POST" && isKnown ? path : "";
}

void IssueDesk::answer(const HttpRequest& request, HttpAnswer& answer) try {
    if (std::string path = pathOf(request); path == kTickets) {
        answer.type = "text/plain";
        answer.body = takeTicket(request);
    } else {
        answer.status = 201;
        answer.body = path == kUploads ? takeUpload(request) : takeIssue(request);
    }
} catch (const Refused& refused) {
    answer.status = refused.status;
    answer.type = "text/plain";
    answer.body = refused.why;
}

std::string IssueDesk::takeTicket(const HttpRequest& request) const {
    namespace files = engine::files;
    Form form(request);
    for (const char* name : kFields) {
        if (!form.fields.contains(name)) throw Refused{400, std::string(name) + " is missing"};
    }
    if (form.fields["is_upload_screenshot"] == "True" && form.picture.empty())
        throw Refused{400, "screen_shot is missing"};

    int last = 0;
    // Folders 1, 2 and 7 make the next ticket 8; a name that doesn't begin with a number counts as
    // 0. The numbering thus goes on after a restart.
    for (const std::string& kept : files::list(mFolder)) last = std::max(last, atoi(kept.c_str()));
    std::string number = std::to_string(last + 1), folder = mFolder + "/" + number;
    // The picture goes first, so fields.json is written only once the picture, where there is one,
    // has been kept.
    if ((!form.picture.empty() && !files::write(folder + "/screen_shot.png", form.picture)) ||
        !files::write(folder + "/fields.json", json::serialize(form.fields))) {
        throw Refused{500, "it can't be kept"};
    }
    return number;
}

std::string IssueDesk::takeUpload(const HttpRequest& request) {
    checkAccess(request, "application/octet-stream");
    // Tokens are never taken out, so the size gives a fresh number each time, and several issues
    // may name the same one.
    std::string token = "upload." + std::to_string(mTokens.size() + 1);
    mTokens.insert(token);
    return json::serialize(json::object{{"upload", json::object{{"token", token}}}});
}

std::string IssueDesk::takeIssue(const HttpRequest& request) {
    checkAccess(request, "application/json");
    try {
        json::object issue = json::parse(request.body).at("issue").as_object();
        for (const json::value& upload : issue.at("uploads").as_array()) {
            if (!mTokens.contains(std::string(upload.at("token").as_string())))
                throw Refused{422, "an unknown token"};
        }
        // Counted only once the tokens have passed, so an issue with an unknown one uses up no id.
        issue["id"] = ++mIssues;
        return json::serialize(json::object{{"issue", std::move(issue)}});
    } catch (const std::exception&) {
        throw Refused{400, "it is no issue"};
    }
}

}  // namespace world
