#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <pugixml.hpp>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

/// A fault in one of our own sources, told as "file:line: sentence".
class SourceError : public std::runtime_error {
public:
    SourceError(const std::filesystem::path& file, int line, const std::string& sentence);
};

/// The files of one kind in a folder, by name; none when there is no such folder.
std::vector<std::filesystem::path> filesIn(const std::filesystem::path& folder,
                                           const std::string& extension);

/// Throws a SourceError when the file can't be read.
std::string readSource(const std::filesystem::path& file);

/// Writes the whole file or, on failure, leaves the old one; throws with one clear sentence.
void writeFile(const std::filesystem::path& file, std::string_view bytes);

/// The number that the whole text is, or none.
std::optional<double> toNumber(std::string_view text);

/// An XML source that knows the line of each of its elements.
class XmlSource {
public:
    explicit XmlSource(const std::filesystem::path& file);

    const std::filesystem::path& file() const { return file_; }
    const std::string& text() const { return text_; }

    /// The root, which must have this name; an empty name takes any.
    pugi::xml_node root(const std::string& name = "") const;

    int lineOf(pugi::xml_node node) const;
    [[noreturn]] void fail(pugi::xml_node node, const std::string& sentence) const;

    /// A value that must be there.
    std::string text(pugi::xml_node node, const char* attribute) const;
    /// A number that must be there, or `otherwise` for an absent attribute.
    double number(pugi::xml_node node, const char* attribute) const;
    double number(pugi::xml_node node, const char* attribute, double otherwise) const;

private:
    std::filesystem::path file_;
    std::string text_;
    pugi::xml_document document_;
};

/// Sums up everything that a file is made of; equal sums mean that nothing changed.
class Fingerprint {
public:
    Fingerprint& add(std::string_view bytes);
    std::string text() const;

private:
    std::uint64_t sum_ = 14695981039346656037u;
};

}  // namespace pack
