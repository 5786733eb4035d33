/*
 * Reads and checks source files, writes results and sums up content for the other parts of the
 * packer. XmlSource keeps the raw text next to the parsed document, so a node's offset can be
 * turned back into a line, and its checks all end in fail, which throws a SourceError with that
 * line. Fingerprint is separate: it chains calls of add into one running sum, in which the order
 * counts.
 */
#include "content/pack/Source.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <sstream>

#include "platform/data/ReadNumber.h"

namespace pack {

namespace fs = std::filesystem;

// A line of 0 or less means that no line applies and is left out of the message.
SourceError::SourceError(const fs::path& file, int line, const std::string& sentence)
    : std::runtime_error(line > 0 ? fmt::format("{}:{}: {}", file.string(), line, sentence)
                                  : fmt::format("{}: {}", file.string(), sentence)) {}

std::vector<fs::path> filesIn(const fs::path& folder, const std::string& extension) {
    std::vector<fs::path> files;
    if (!fs::is_directory(folder)) return files;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == extension) files.push_back(entry.path());
    // A directory is listed in no fixed order; sorting makes each run see the same one.
    std::sort(files.begin(), files.end());
    return files;
}

std::string readSource(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::ostringstream bytes;
    // The peek lets an empty file through: streaming an empty buffer sets the fail bit, which
    // would look like a read error. Directories are refused by name because some systems open them
    // like files.
    if (!in || fs::is_directory(file) || (in.peek() != EOF && !(bytes << in.rdbuf())))
        throw SourceError(file, 0, "the file can't be read");
    return bytes.str();
}

void writeFile(const fs::path& file, std::string_view bytes) {
    // The new bytes go to a neighbour such as "a.png.half" in the same folder, so the rename stays
    // within one file system and the old file is untouched until then.
    fs::path half = file;
    half += ".half";
    std::ofstream out(half, std::ios::binary | std::ios::trunc);
    out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing flushes the last bytes, so a full disk shows in `out` before the rename.
    out.close();
    std::error_code error;
    if (out) fs::rename(half, file, error);
    if (out && !error) return;
    // Taken before the clean-up, which overwrites `error`.
    const std::string reason = std::strerror(error ? error.value() : errno);
    fs::remove(half, error);
    throw std::runtime_error(fmt::format("{} can't be written: {}", file.string(), reason));
}

namespace {

int lineAt(const std::string& text, std::ptrdiff_t offset) {
    const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}

}  // namespace

std::optional<double> toNumber(std::string_view text) { return platform::readNumber<double>(text); }

XmlSource::XmlSource(const fs::path& file) : file_(file), text_(readSource(file)) {
    // Naming UTF-8 rules out a conversion, so the offsets fit text_.
    const auto result =
        document_.load_buffer(text_.data(), text_.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) throw SourceError(file_, lineAt(text_, result.offset), result.description());
    if (!document_.document_element()) throw SourceError(file_, 1, "the file has no element");
}

pugi::xml_node XmlSource::root(const std::string& name) const {
    const auto root = document_.document_element();
    if (!name.empty() && name != root.name())
        fail(root, fmt::format("the root is <{}> but must be <{}>", root.name(), name));
    return root;
}

int XmlSource::lineOf(pugi::xml_node node) const { return lineAt(text_, node.offset_debug()); }

void XmlSource::fail(pugi::xml_node node, const std::string& sentence) const {
    throw SourceError(file_, lineOf(node), sentence);
}

// An absent attribute reads as empty, so both fail alike.
std::string XmlSource::text(pugi::xml_node node, const char* attribute) const {
    const std::string value = node.attribute(attribute).value();
    if (value.empty()) fail(node, fmt::format("<{}> needs a \"{}\"", node.name(), attribute));
    return value;
}

double XmlSource::number(pugi::xml_node node, const char* attribute) const {
    const std::string value = text(node, attribute);
    const auto number = toNumber(value);
    if (!number) fail(node, fmt::format("{}=\"{}\" is not a number", attribute, value));
    return *number;
}

// Only an absent attribute takes `otherwise`; an empty or malformed one still fails.
double XmlSource::number(pugi::xml_node node, const char* attribute, double otherwise) const {
    return node.attribute(attribute) ? number(node, attribute) : otherwise;
}

Fingerprint& Fingerprint::add(std::string_view bytes) {
    // The unsigned byte matters: a negative char would spread its sign over the upper bits of the
    // sum.
    const auto mix = [this](unsigned char byte) { sum_ = (sum_ ^ byte) * 1099511628211u; };
    for (const char byte : bytes) mix(static_cast<unsigned char>(byte));
    // The length keeps "ab" + "c" apart from "a" + "bc".
    for (std::size_t length = bytes.size(); length; length >>= 8)
        mix(static_cast<unsigned char>(length));
    return *this;
}

std::string Fingerprint::text() const { return fmt::format("{:016x}", sum_); }

}  // namespace pack
