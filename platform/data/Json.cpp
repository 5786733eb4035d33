/*
 * Reads JSON text into the library's values, writes such values back as compact text, and looks up
 * or removes members. Reading first tries the text as it is; only after a failure is it repaired
 * by `withWholeLetters` and parsed a second time. The parser reports each piece it finds to
 * `Builder`, which gathers the pieces on a stack until one value is left. Writing walks the value
 * recursively and appends to the one string of a `Writer`.
 */
#include "platform/data/Json.h"

#include <fmt/core.h>

#include <algorithm>
#include <boost/json/basic_parser_impl.hpp>
#include <boost/json/value_stack.hpp>
#include <charconv>
#include <cmath>

#include "platform/data/Encoding.h"
#include "platform/data/Numbers.h"

namespace platform {

namespace {

/// Builds the value from what the library's parser finds. It differs from the library's own builder
/// in the real numbers: that one may miss the last bit, so that a number read and written again
/// would change its text.
struct Builder {
    using Code = boost::system::error_code;
    using Text = json::string_view;

    // The parser requires its handler to declare these four limits; the library's own maxima add
    // no stricter ones.
    static constexpr std::size_t max_object_size = json::object::max_size();
    static constexpr std::size_t max_array_size = json::array::max_size();
    static constexpr std::size_t max_key_size = json::string::max_size();
    static constexpr std::size_t max_string_size = json::string::max_size();

    // Enough for most messages, which then need no memory but their own.
    unsigned char buffer[4096];
    // Works in `buffer` first and takes memory from the heap only when that is full. It keeps the
    // buffer's address, so `buffer` must stay declared before it.
    json::value_stack stack{{}, buffer, sizeof(buffer)};
    std::string number;

    bool on_document_begin(Code&) { return true; }
    bool on_document_end(Code&) { return true; }
    bool on_object_begin(Code&) { return true; }
    // The keys and values of the object already lie on top of the stack; this replaces them by one
    // object, which is why the beginning needs no work. The push returns nothing, and the `true`
    // behind the comma tells the parser to go on.
    bool on_object_end(std::size_t count, Code&) { return stack.push_object(count), true; }
    bool on_array_begin(Code&) { return true; }
    bool on_array_end(std::size_t count, Code&) { return stack.push_array(count), true; }
    // Parts pile up on the stack until `on_key` or `on_string` adds the last one and joins them.
    bool on_key_part(Text part, std::size_t, Code&) { return stack.push_chars(part), true; }
    bool on_key(Text part, std::size_t, Code&) { return stack.push_key(part), true; }
    bool on_string_part(Text part, std::size_t, Code&) { return stack.push_chars(part), true; }
    bool on_string(Text part, std::size_t, Code&) { return stack.push_string(part), true; }
    // A whole number needs no text of its own, but parts of it may have been gathered, and they
    // must not run into the next real number.
    bool on_int64(std::int64_t value, Text, Code&) {
        number.clear();
        return stack.push_int64(value), true;
    }
    bool on_uint64(std::uint64_t value, Text, Code&) {
        number.clear();
        return stack.push_uint64(value), true;
    }
    bool on_number_part(Text part, Code&) { return number.append(part), true; }
    // The parser's own double is ignored; the number is computed anew from its complete text, of
    // which `part` is only the last piece.
    bool on_double(double, Text part, Code&) {
        number.append(part);
        stack.push_double(toNumber(number));
        number.clear();
        return true;
    }
    bool on_bool(bool value, Code&) { return stack.push_bool(value), true; }
    bool on_null(Code&) { return stack.push_null(), true; }
    // The parser calls for these two handlers at compile time, though its default options refuse
    // comments.
    bool on_comment_part(Text, Code&) { return true; }
    bool on_comment(Text, Code&) { return true; }
};

class Writer {
public:
    std::string text;

    void write(const json::value& value) {
        switch (value.kind()) {
            case json::kind::null:
                text += "null";
                break;
            case json::kind::bool_:
                text += value.get_bool() ? "true" : "false";
                break;
            case json::kind::int64:
                writeWhole(value.get_int64());
                break;
            case json::kind::uint64:
                writeWhole(value.get_uint64());
                break;
            case json::kind::double_:
                writeReal(value.get_double());
                break;
            case json::kind::string:
                writeText(value.get_string());
                break;
            case json::kind::array:
                write(value.get_array());
                break;
            case json::kind::object:
                write(value.get_object());
                break;
        }
    }

    // `before` opens the object ahead of the first member and separates the later ones. When there
    // is no member the loop writes nothing, so both braces come at the end.
    void write(const json::object& object) {
        char before = '{';
        for (const auto& [key, value] : object) {
            text += before;
            writeText(key);
            text += ':';
            write(value);
            before = ',';
        }
        text += object.empty() ? "{}" : "}";
    }

private:
    void write(const json::array& array) {
        char before = '[';
        for (const json::value& value : array) {
            text += before;
            write(value);
            before = ',';
        }
        text += array.empty() ? "[]" : "]";
    }

    template <class Whole>
    void writeWhole(Whole number) {
        // The longest whole numbers of 64 bits take 20 characters, sign included, so the
        // conversion can't run out of room.
        char buffer[24];
        text.append(buffer, std::to_chars(buffer, buffer + sizeof(buffer), number).ptr);
    }

    // `toText` would give "NaN" or "Infinity", which JSON doesn't know. A real 5.0 is written as 5
    // and is therefore a whole number when read again.
    void writeReal(double number) { text += std::isfinite(number) ? toText(number) : "null"; }

    void writeText(std::string_view content) {
        bool ascii = true;
        // Bytes from 0x80 on are negative as signed characters. Pure ASCII is valid UTF-8 and
        // skips the costlier check.
        for (const char c : content) ascii = ascii && static_cast<signed char>(c) >= 0;
        text += '"';
        // A text that was cut inside a letter would make the whole document unreadable.
        if (ascii || isUtf8(content)) {
            escape(content);
        } else {
            escape(toUtf8(toCodePoints(content)));
        }
        text += '"';
    }

    void escape(std::string_view content) {
        // Everything before `written` is already copied or escaped, so plain stretches are
        // appended in one go. With a"b, the quote first flushes "a", then is escaped, and "b"
        // follows after the loop.
        std::size_t written = 0;
        for (std::size_t i = 0; i < content.size(); ++i) {
            const char c = content[i];
            if (static_cast<unsigned char>(c) >= 0x20 && c != '"' && c != '\\') continue;
            text.append(content, written, i - written);
            written = i + 1;
            escape(c);
        }
        text.append(content, written);
    }

    void escape(char c) {
        constexpr std::string_view PLAIN = "\"\\\b\f\n\r\t";
        constexpr std::string_view SHORT = "\"\\bfnrt";
        text += '\\';
        if (const auto place = PLAIN.find(c); place != PLAIN.npos) {
            text += SHORT[place];
        } else {
            text += "u00" + toHex({&c, 1});
        }
    }
};

}  // namespace

namespace {

Result<json::value> parseStrictly(std::string_view text) {
    json::parse_options options;
    options.max_depth = DEEPEST_JSON;
    json::basic_parser<Builder> parser(options);
    // The stack must be reset before the first value is pushed, and released only after a complete
    // document.
    parser.handler().stack.reset();
    boost::system::error_code error;
    // `false` says that no more text will come, so a text that ends midway is an error. The parser
    // stops behind the first value, so leftover text has to be found by comparing lengths.
    const std::size_t read = parser.write_some(false, text.data(), text.size(), error);
    if (!error && read < text.size()) error = json::error::extra_data;
    if (error) return Error{fmt::format("not JSON at byte {}: {}", read, error.message())};
    return parser.handler().stack.release();
}

/// The half of a letter that an escape such as \ud83d stands for; 0 for anything else.
int surrogateAt(std::string_view text, std::size_t place) {
    if (text.substr(place, 2) != "\\u") return 0;
    // The limit keeps `substr` from throwing when the text ends within the escape; too few digits
    // then fail the size check.
    const auto unit = fromHex(text.substr(std::min(place + 2, text.size()), 4));
    if (!unit || unit->size() != 2) return 0;
    const int half = static_cast<unsigned char>(unit->front()) & 0xFC;
    return half == 0xD8 || half == 0xDC ? half : 0;
}

/// Puts a replacement where a letter isn't whole.
std::string withWholeLetters(std::string_view text) {
    std::string whole = toUtf8(toCodePoints(text));
    for (std::size_t i = 0; i < whole.size(); ++i) {
        if (whole[i] != '\\') continue;
        const int half = surrogateAt(whole, i);
        // A first half followed by a second is a whole letter of 12 characters; the loop itself
        // adds the last step. Looking at `i + 6` stays within the text because the first escape
        // was complete.
        if (half == 0xD8 && surrogateAt(whole, i + 6) == 0xDC) {
            i += 11;
        } else if (half != 0) {
            // The replacement is as long as the escape, so the places behind it don't move.
            whole.replace(i, 6, "\\ufffd");
            i += 5;
        } else {
            ++i;
        }
    }
    return whole;
}

}  // namespace

Result<json::value> parseJson(std::string_view text) {
    auto value = parseStrictly(text);
    if (value) return value;
    const std::string whole = withWholeLetters(text);
    // When the repair changes nothing the first error stands; otherwise a new error counts its
    // bytes in the repaired text.
    return whole == text ? value : parseStrictly(whole);
}

Result<json::value> parseJson(std::string_view text, std::size_t longest) {
    constexpr std::size_t BYTES_PER_VALUE = 32;
    constexpr std::string_view BEFORE_VALUES = "[{,";
    // Every value but the outermost is an array element or belongs to a member, and so has one of
    // these signs before it. Signs within strings count as well. For a `longest` of 1000 bytes, 31
    // signs pass and 32 are refused.
    const auto values = std::ranges::count_if(
        text, [&](char c) { return BEFORE_VALUES.find(c) != BEFORE_VALUES.npos; });
    if (std::size_t(values) > longest / BYTES_PER_VALUE) return Error{"JSON of too many values"};
    return parseJson(text);
}

std::string writeJson(const json::value& value) {
    Writer writer;
    writer.write(value);
    // A member of a local object isn't moved by itself on return, so without this the text would
    // be copied.
    return std::move(writer.text);
}

std::string writeJson(const json::object& object) {
    Writer writer;
    writer.write(object);
    return std::move(writer.text);
}

const json::value& member(const json::value& value, std::string_view name) {
    // Static, so that the returned reference stays valid; since it is null and no object, lookups
    // can be nested without checks between them. A found member lives only as long as the object
    // that holds it.
    static const json::value NONE;
    const json::object* object = value.if_object();
    return object ? member(*object, name) : NONE;
}

const json::value& member(const json::object& object, std::string_view name) {
    static const json::value NONE;
    const json::value* found = object.if_contains(name);
    return found ? *found : NONE;
}

void eraseKey(json::object& object, std::string_view name) {
    const auto found = object.find(name);
    if (found != object.end()) object.stable_erase(found);
}

}  // namespace platform
