#include <fmt/format.h>

#include <cmath>
#include <map>

#include "content/pack/Kinds.h"
#include "content/pack/Typeface.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

struct Range {
    char32_t first;
    char32_t last;
};

// What a font holds, by the name that its row gives.
const std::map<std::string, std::vector<Range>> LETTERS = {
    // All languages of Europe that write Latin letters, with their quotes, dashes and the euro.
    {"latin",
     {{0x20, 0x7E},
      {0xA0, 0x17F},
      {0x218, 0x21B},
      {0x1E80, 0x1E85},
      {0x1E9E, 0x1E9E},
      {0x2013, 0x2014},
      {0x2018, 0x201A},
      {0x201C, 0x201E},
      {0x2022, 0x2022},
      {0x2026, 0x2026},
      {0x2039, 0x203A},
      {0x20AC, 0x20AC},
      {0x2122, 0x2122},
      {0x2212, 0x2212}}},
    // Amounts, prices, times and multipliers.
    {"numbers", {{0x20, 0x20}, {0x24, 0x25}, {0x2B, 0x3A}, {0x58, 0x58}, {0x78, 0x78}}},
};

// Pairs beyond these letters are too rare to be worth their rows.
constexpr char32_t LAST_KERNED = 0xFF;

struct FontRow {
    std::string name;
    std::string typeface;
    double size;
    std::vector<Range> letters;
    double border;  // as a part of the size, like the drop
    double drop;
    std::string colour;
};

class FontMaker {
public:
    FontMaker(const FontRow& row, const Drawings& drawings)
        : row_(row), drawings_(drawings), typeface_(drawings.fonts(), row.typeface) {}

    /// The finished drawing of one letter, with room for strokes all around.
    std::string draw(char32_t letter) const {
        const double width = std::ceil(typeface_.advance(letter, row_.size)) + 2 * room();
        const double height = std::ceil(lineHeight()) + 2 * room();
        return drawings_.fill(
            "letter", {{"width", fmt::format("{}", width)},
                       {"height", fmt::format("{}", height)},
                       {"size", fmt::format("{}", row_.size)},
                       {"border", fmt::format("{}", row_.border)},
                       {"drop", fmt::format("{}", row_.drop)},
                       {"colour", row_.colour},
                       {"outline", typeface_.outline(letter, row_.size, room(), room() + base())}});
    }

    std::vector<Product> make() const {
        const std::vector<char32_t> letters = drawable();
        std::vector<Region> regions;
        for (const char32_t letter : letters) regions.push_back({"", render(draw(letter)), {}, {}});
        // Texts are drawn small with mipmaps, so neighbours keep their distance.
        const Picture atlas = packAtlas(regions, 4);
        std::string xml = head();
        for (std::size_t i = 0; i < letters.size(); ++i) xml += glyph(letters[i], regions[i]);
        xml += kernings(letters) + "</Font>\n";
        const std::string path = "fonts/" + row_.name;
        return {{path + ".png", toPng(atlas)}, {path + ".xml", xml}};
    }

private:
    double room() const { return std::ceil(row_.size / 3); }
    double base() const { return std::round(typeface_.ascent(row_.size)); }
    double lineHeight() const { return base() + std::round(typeface_.descent(row_.size)); }

    std::string head() const {
        std::string xml =
            fmt::format("<Font name=\"{}\" size=\"{}\" lineHeight=\"{:.6g}\" base=\"{:.6g}\"",
                        row_.name, row_.size, lineHeight(), base());
        if (row_.colour != "none")
            xml += fmt::format(" outline=\"{:.4g}\" outlineDrop=\"{:.4g}\" outlineColor=\"{}\"",
                               row_.border * row_.size, row_.drop * row_.size,
                               std::stoul(row_.colour.substr(1), nullptr, 16));
        return xml + ">\n";
    }

    std::vector<char32_t> drawable() const {
        std::vector<char32_t> letters;
        for (const Range& range : row_.letters)
            for (char32_t letter = range.first; letter <= range.last; ++letter)
                if (typeface_.has(letter)) letters.push_back(letter);
        return letters;
    }

    std::string glyph(char32_t letter, const Region& region) const {
        const bool blank = typeface_.outline(letter, row_.size).empty();
        return fmt::format(
            "  <Glyph code=\"{}\" x=\"{}\" y=\"{}\" width=\"{}\" height=\"{}\" offsetX=\"{}\" "
            "offsetY=\"{}\" advance=\"{:.5g}\"/>\n",
            static_cast<unsigned>(letter), region.place.x, region.place.y,
            blank ? 0 : region.place.width, blank ? 0 : region.place.height,
            blank ? 0 : region.frame.x - room(), blank ? 0 : region.frame.y - room(),
            // The borders of two words reach into the gap between them.
            typeface_.advance(letter, row_.size) + (blank ? 2 * row_.border * row_.size : 0));
    }

    std::string kernings(const std::vector<char32_t>& letters) const {
        std::string xml;
        for (const char32_t first : letters) {
            for (const char32_t second : letters) {
                if (first > LAST_KERNED || second > LAST_KERNED) continue;
                const double amount = typeface_.kerning(first, second, row_.size);
                // Less than this can't be seen.
                if (std::abs(amount) < row_.size / 100) continue;
                xml += fmt::format("  <Kerning first=\"{}\" second=\"{}\" amount=\"{:.4g}\"/>\n",
                                   static_cast<unsigned>(first), static_cast<unsigned>(second),
                                   amount);
            }
        }
        return xml;
    }

    FontRow row_;
    const Drawings& drawings_;
    Typeface typeface_;
};

FontRow readRow(const XmlSource& source, pugi::xml_node node) {
    const std::string set = source.text(node, "letters");
    const auto letters = LETTERS.find(set);
    if (letters == LETTERS.end()) source.fail(node, "no set of letters is called \"" + set + '"');
    const std::string colour = node.attribute("colour").as_string("none");
    const bool written = colour.size() == 7 && colour[0] == '#' &&
                         colour.find_first_not_of("0123456789abcdefABCDEF", 1) == colour.npos;
    if (!written && colour != "none") source.fail(node, "a colour is written as #rrggbb");
    return {source.text(node, "name"),
            source.text(node, "typeface"),
            source.number(node, "size"),
            letters->second,
            source.number(node, "border", 0),
            source.number(node, "drop", 0),
            colour};
}

void planFont(const XmlSource& source, pugi::xml_node node,
              const std::shared_ptr<const Drawings>& drawings, Plan& plan) {
    const FontRow row = readRow(source, node);
    // One letter stands for the looks of all.
    Fingerprint sum;
    sum.add(FontMaker(row, *drawings).draw('Q')).add(row.name).add(source.text(node, "letters"));
    for (const fs::path& file : Typeface::files(drawings->fonts(), row.typeface))
        sum.add(readSource(file));
    plan.jobs.push_back(
        {"font " + row.name, sum.text(), [=] { return FontMaker(row, *drawings).make(); }});
}

}  // namespace

void planFonts(const fs::path& sources, std::shared_ptr<const Drawings> drawings, Plan& plan) {
    const fs::path file = sources / "fonts" / "fonts.xml";
    if (!fs::exists(file)) return;
    plan.attempt([&] {
        const XmlSource source(file);
        for (const auto node : source.root("Fonts").children("Font"))
            plan.attempt([&] { planFont(source, node, drawings, plan); });
    });
}

}  // namespace pack
