#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

namespace pack {

/// Outlines and measures of one typeface, taken from the files NAME*.woff2 of a folder.
/// The first file, by name, that has a letter gives it.
class Typeface {
public:
    Typeface(const std::filesystem::path& folder, const std::string& name);
    ~Typeface();

    bool has(char32_t letter) const;
    /// SVG path data with the pen at (x, y) on the baseline.
    std::string outline(char32_t letter, double size, double x = 0, double y = 0) const;
    double advance(char32_t letter, double size) const;
    double kerning(char32_t first, char32_t second, double size) const;
    /// From the baseline up, and down (both positive).
    double ascent(double size) const;
    double descent(double size) const;

    static std::vector<std::filesystem::path> files(const std::filesystem::path& folder,
                                                    const std::string& name);

private:
    struct Face;
    const Face* faceOf(char32_t letter) const;

    std::vector<std::unique_ptr<Face>> faces_;
};

}  // namespace pack
