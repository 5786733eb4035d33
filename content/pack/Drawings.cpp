#include "content/pack/Drawings.h"

#include <fmt/format.h>

#include <set>
#include <sstream>

#include "content/pack/Typeface.h"
#include "platform/data/Encoding.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

double reckon(double left, char sign, double right) {
    switch (sign) {
        case '+':
            return left + right;
        case '-':
            return left - right;
        case '*':
            return left * right;
        default:
            return left / right;
    }
}

}  // namespace

/// Turns one drawing into finished SVG.
class Filler {
public:
    Filler(const Drawings& all, const XmlSource& drawing, const Values& values)
        : all_(all), source_(&drawing), values_(values), root_(drawing.root("svg")) {
        for (auto attribute : root_.attributes())
            attribute = values_.emplace(attribute.name(), attribute.value()).first->second.c_str();
        fillNode(root_);
        addMissingParts();
    }

    std::string text() const {
        std::ostringstream out;
        root_.print(out, "", pugi::format_raw);
        return out.str();
    }

private:
    void fillNode(pugi::xml_node node) {
        for (auto attribute : node.attributes()) {
            attribute = fillText(node, attribute.value()).c_str();
            noteParts(node, attribute);
        }
        if (node.attribute("id")) present_.insert(node.attribute("id").value());
        for (auto child : node.children()) fillNode(child);
        if (node.type() == pugi::node_pcdata) node.set_value(fillText(node, node.value()).c_str());
        if (std::string_view(node.name()) == "text") writeLetters(node);
    }

    /// Replaces the innermost braces first, so that {{colour}.dark} finds the dark red of "red".
    std::string fillText(pugi::xml_node node, std::string text) {
        for (int rounds = 0;; ++rounds) {
            const auto end = text.find('}');
            const auto begin = end == text.npos ? end : text.rfind('{', end);
            if (begin == text.npos) return text;
            if (rounds > 1000) fail(node, "the names in braces go round in a circle");
            const std::string term = text.substr(begin + 1, end - begin - 1);
            text.replace(begin, end - begin + 1, valueOf(node, term));
        }
    }

    /// A name, or a sum such as {width/2-4}, reckoned from left to right.
    std::string valueOf(pugi::xml_node node, const std::string& term) {
        auto sign = term.find_first_of("+-*/", 1);
        const std::string first = lookUp(node, term.substr(0, sign));
        if (sign == term.npos) return first;
        double sum = numberOf(node, first);
        while (sign != term.npos) {
            const auto next = term.find_first_of("+-*/", sign + 1);
            const std::string part = term.substr(sign + 1, next - sign - 1);
            sum =
                reckon(sum, term[sign], numberOf(node, toNumber(part) ? part : lookUp(node, part)));
            sign = next;
        }
        return fmt::format("{:.6g}", sum);
    }

    double numberOf(pugi::xml_node node, const std::string& text) {
        const auto number = toNumber(text);
        if (!number) fail(node, fmt::format("\"{}\" is not a number", text));
        return *number;
    }

    std::string lookUp(pugi::xml_node node, const std::string& name) {
        if (const auto own = values_.find(name); own != values_.end()) return own->second;
        if (const auto colour = all_.colours_.find(name); colour != all_.colours_.end())
            return colour->second;
        if (toNumber(name)) return name;
        fail(node, fmt::format("{{{}}} stands for nothing", name));
    }

    void noteParts(pugi::xml_node node, pugi::xml_attribute attribute) {
        const std::string_view value = attribute.value();
        const bool link = std::string_view(attribute.name()).ends_with("href");
        const auto begin = link ? value.find('#') : value.find("url(#");
        if (begin == value.npos) return;
        const auto id = value.substr(begin + (link ? 1 : 5));
        wanted_.emplace(id.substr(0, id.find(')')), node);
    }

    /// A text becomes the outline of its letters, so no installed font plays a part.
    void writeLetters(pugi::xml_node node) {
        const Typeface typeface(all_.fonts_, node.attribute("typeface").value());
        const std::u32string letters = platform::toCodePoints(node.text().get());
        const double size = node.attribute("size").as_double(16);
        const double spacing = node.attribute("spacing").as_double();
        double width = 0;
        std::vector<double> places;
        for (std::size_t i = 0; i < letters.size(); ++i) {
            if (i) width += typeface.kerning(letters[i - 1], letters[i], size) + spacing;
            places.push_back(width);
            width += typeface.advance(letters[i], size);
        }
        const std::string_view anchor = node.attribute("anchor").value();
        const double begin = node.attribute("x").as_double() - (anchor == "middle" ? width / 2
                                                                : anchor == "end"  ? width
                                                                                   : 0);
        std::string path;
        for (std::size_t i = 0; i < letters.size(); ++i)
            path += typeface.outline(letters[i], size, begin + places[i],
                                     node.attribute("y").as_double());
        node.set_name("path");
        node.remove_children();
        node.append_attribute("d") = path.c_str();
    }

    void addMissingParts() {
        while (!wanted_.empty()) {
            const auto [id, user] = *wanted_.begin();
            wanted_.erase(wanted_.begin());
            if (present_.count(id)) continue;
            if (const auto icon = all_.icons_.find(id); icon != all_.icons_.end()) {
                addIcon(id, icon->second);
                continue;
            }
            const auto shared = all_.shared_->root().find_child_by_attribute("id", id.c_str());
            if (!shared) fail(user, fmt::format("nothing is called #{}", id));
            source_ = all_.shared_.get();
            part_ = shared;
            fillNode(definitions().append_copy(shared));
        }
    }

    void addIcon(const std::string& id, const std::string& outline) {
        auto icon = definitions().append_child("path");
        icon.append_attribute("id") = id.c_str();
        icon.append_attribute("d") = outline.c_str();
        present_.insert(id);
    }

    pugi::xml_node definitions() {
        const auto found = root_.child("defs");
        return found ? found : root_.prepend_child("defs");
    }

    [[noreturn]] void fail(pugi::xml_node node, const std::string& sentence) {
        // What was copied out of shared.svg no longer knows its line; the part it belongs to does.
        const std::string user = values_.count("name") ? " (for \"" + values_["name"] + "\")" : "";
        source_->fail(node.offset_debug() < 0 ? part_ : node, sentence + user);
    }

    const Drawings& all_;
    const XmlSource* source_;
    Values values_;
    pugi::xml_node root_;
    pugi::xml_node part_;
    std::map<std::string, pugi::xml_node> wanted_;
    std::set<std::string> present_;
};

Drawings::Drawings(const fs::path& sources)
    : folder_(sources / "drawings"), fonts_(sources / "fonts") {
    const XmlSource colours(folder_ / "colours.xml");
    for (const auto colour : colours.root("Colours").children("Colour")) {
        const std::string name = colours.text(colour, "name");
        for (const auto shade : colour.attributes())
            colours_[name + '.' + shade.name()] = shade.value();
        colours_[name] = colours.text(colour, "is");
    }
    const XmlSource icons(folder_ / "icons.xml");
    for (const auto icon : icons.root("Icons").children("Icon"))
        icons_["icon-" + icons.text(icon, "name")] = icons.text(icon, "d");
    shared_ = std::make_unique<XmlSource>(folder_ / "shared.svg");
}

Drawings::~Drawings() = default;

bool Drawings::has(const std::string& drawing) const {
    return fs::exists(folder_ / (drawing + ".svg"));
}

std::string Drawings::fill(const std::string& drawing, const Values& values) const {
    const XmlSource source(folder_ / (drawing + ".svg"));
    return Filler(*this, source, values).text();
}

}  // namespace pack
