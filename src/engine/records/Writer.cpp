/*
 * Turns a record of any described type into compact JSON text. write() starts a Writer at the top
 * value; value() picks a method by the kind of the type, and the methods for lists, maps and
 * records call it again for each part, all appending to the one string. Containers put a comma
 * after each part, and close() takes the last one off again.
 */
#include <charconv>
#include <cmath>

#include "engine/core/Utf.h"
#include "engine/records/JsonValue.h"
#include "engine/records/Type.h"

namespace engine::records {
namespace {

// Appends one value after another to a JSON text.
class Writer {
public:
    std::string json;

    void value(const Type& type, const void* from);

private:
    template <class T>
    void number(T value);
    void text(std::string_view text);
    void any(const JsonValue& value);
    void list(const Type& type, const void* from);
    void map(const Type& type, const void* from);
    void record(const RecordType& type, const void* from);

    void key(std::string_view name) {
        text(name);
        json += ':';
    }
    // Ends what began with one bracket, where a comma stands after each part.
    void close(char bracket) {
        // For a list of 1 and 2 the text ends in "[1,2," and becomes "[1,2]". An empty list ends
        // in "[", so nothing is taken off. The opening bracket must already be there, as back()
        // needs a character.
        if (json.back() == ',') json.pop_back();
        json += bracket;
    }
};

template <class T>
const T& as(const void* from) {
    return *static_cast<const T*>(from);
}

void Writer::value(const Type& type, const void* from) {
    switch (type.kind) {
        case Kind::Bool:
            json += as<bool>(from) ? "true" : "false";
            return;
        case Kind::Int32:
            return number(as<std::int32_t>(from));
        case Kind::UInt32:
            return number(as<std::uint32_t>(from));
        case Kind::Int64:
            return number(as<std::int64_t>(from));
        case Kind::Float:
            return number(as<float>(from));
        case Kind::Double:
            return number(as<double>(from));
        case Kind::Text:
            return text(as<std::string>(from));
        case Kind::Any:
            return any(as<JsonValue>(from));
        case Kind::Maybe: {
            const void* held = type.view(from).first;
            if (held) return value(*type.element, held);
            json += "null";
            return;
        }
        case Kind::List:
            return list(type, from);
        case Kind::Map:
            return map(type, from);
        case Kind::Record:
            return record(type.record(), from);
    }
}

template <class T>
void Writer::number(T value) {
    // The longest shortest-form double has 24 characters, as in -2.2250738585072014e-308, so there
    // is room for the ".0" added below.
    char digits[32];
    char* end = std::to_chars(digits, std::end(digits), value).ptr;
    if constexpr (std::is_floating_point_v<T>) {
        if (!std::isfinite(value)) {
            // JSON has no infinity or NaN.
            json += "null";
            return;
        }
        // Keeps it a number with a fraction for whoever reads it.
        if (std::string_view(digits, end).find_first_of(".e") == std::string_view::npos) {
            *end++ = '.';
            *end++ = '0';
        }
    }
    json.append(digits, end);
}

void Writer::text(std::string_view text) {
    json += '"';
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t start = at;
        const char32_t c = nextCodePoint(text, at);
        if (c == U'"' || c == U'\\') {
            json += '\\';
            json += static_cast<char>(c);
        } else if (c < 0x20) {
            constexpr char hex[] = "0123456789abcdef";
            json += "\\u00";
            json += hex[c >> 4];
            json += hex[c & 15];
        } else if (c == 0xFFFD) {
            json += "\uFFFD";  // in place of broken bytes as well
        } else {
            // Copies the bytes as they are, so text beyond ASCII stays UTF-8 and isn't escaped.
            json += text.substr(start, at - start);
        }
    }
    json += '"';
}

void Writer::any(const JsonValue& value) {
    const auto write = [this](const auto& held) {
        using Held = std::remove_cvref_t<decltype(held)>;
        if constexpr (std::is_same_v<Held, std::nullptr_t>) {
            json += "null";
        } else if constexpr (std::is_same_v<Held, JsonObject>) {
            // Written here because a JsonObject is a vector of pairs, for which there is no Type.
            // Its order and any repeated keys are kept.
            json += '{';
            for (const auto& [name, member] : held) {
                key(name);
                any(member);
                json += ',';
            }
            close('}');
        } else {
            // The other alternatives are types that fields can have. A JsonList goes through
            // list(), whose elements are of Kind::Any and so come back to any(). `this->` is
            // needed because the parameter hides the method.
            this->value(kType<Held>, &held);
        }
    };
    std::visit(write, value);
}

void Writer::list(const Type& type, const void* from) {
    const Elements elements = type.view(from);
    json += '[';
    for (std::size_t i = 0; i < elements.count; ++i) {
        value(*type.element, elements.at(i, *type.element));
        json += ',';
    }
    close(']');
}

void Writer::map(const Type& type, const void* from) {
    json += '{';
    for (const MapEntry& entry : type.entries(from)) {
        key(*entry.key);
        value(*type.element, entry.value);
        json += ',';
    }
    close('}');
}

void Writer::record(const RecordType& type, const void* from) {
    json += '{';
    for (const Field& field : type.fields()) {
        const void* held = field.in(from);
        // An empty optional is left out with its key, so laying the text over a record later
        // leaves that field alone. In a list or map it is written as null by value(), since its
        // place or key matters there.
        if (field.type->kind == Kind::Maybe && !field.type->view(held).first) continue;
        key(field.name);
        value(*field.type, held);
        json += ',';
    }
    close('}');
}

}  // namespace

std::string write(const Type& type, const void* record) {
    Writer writer;
    writer.value(type, record);
    // A member of a local object isn't moved on return by itself, so without std::move the text
    // would be copied.
    return std::move(writer.json);
}

}  // namespace engine::records
