#include "content/pack/Drawings.h"

#include <fmt/format.h>

#include <set>
#include <sstream>

#include "content/pack/Figure.h"
#include "content/pack/Typeface.h"
#include "platform/data/Encoding.h"

namespace pack {

namespace fs = std::filesystem;

/// Turns one drawing into finished SVG.
class Filler {
public:
    Filler(const Drawings& all, const XmlSource& drawing, const Values& values,
           const std::string& more)
        : all_(all), source_(&drawing), values_(values), root_(drawing.root("svg")) {
        for (auto attribute : root_.attributes())
            attribute = values_.emplace(attribute.name(), attribute.value()).first->second.c_str();
        if (!more.empty()) definitions().append_buffer(more.data(), more.size());
        for (const auto& found : root_.select_nodes("//*[@id]"))
            own_.insert(found.node().attribute("id").value());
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
        const std::string colour = fillText(node, node.attribute("colour").value());
        if (colour.empty() || node == root_) return fillInside(node);
        // From here on it is another paint than that of the whole drawing.
        node.remove_attribute("colour");
        const auto outer = std::pair(colour_, values_);
        colour_ = values_["colour"] = colour;
        fillInside(node);
        std::tie(colour_, values_) = outer;
    }

    void fillInside(pugi::xml_node node) {
        for (auto attribute : node.attributes()) {
            attribute = fillText(node, attribute.value()).c_str();
            noteParts(node, attribute);
        }
        if (node.attribute("id")) present_.insert(node.attribute("id").value());
        if (std::string_view(node.name()) == "figure") {
            dress(node);
            replace(node, drawFigure(Figure(all_.rigs_, *source_, node, "")));
        }
        if (std::string_view(node.name()) == "part")
            replace(node, drawPart(source_->text(node, "name")));
        for (auto child : node.children()) fillNode(child);
        if (node.type() == pugi::node_pcdata) node.set_value(fillText(node, node.value()).c_str());
        if (std::string_view(node.name()) == "text") writeLetters(node);
    }

    std::string fillText(pugi::xml_node node, const std::string& text) {
        try {
            return fillBraces(text, values_, all_.colours_);
        } catch (const std::runtime_error& fault) {
            fail(node, fault.what());
        }
    }

    /// A figure "like" one of the game wears the same, unless it says otherwise; "" says nothing.
    void dress(pugi::xml_node figure) {
        for (auto attribute = figure.first_attribute(); attribute;) {
            const auto next = attribute.next_attribute();
            if (!*attribute.value()) figure.remove_attribute(attribute);
            attribute = next;
        }
        const std::string other = figure.attribute("like").value();
        if (other.empty()) return;
        const auto row = all_.figures_.find(other);
        if (row == all_.figures_.end()) fail(figure, "no figure is called \"" + other + '"');
        for (const auto attribute : row->second.attributes())
            if (!figure.attribute(attribute.name())) figure.append_copy(attribute);
    }

    static void replace(pugi::xml_node node, const std::string& svg) {
        const std::string place = node.attribute("transform").value();
        node.set_name("g");
        node.remove_attributes();
        node.append_attribute("transform") = place.c_str();
        node.append_buffer(svg.data(), svg.size());
    }

    void noteParts(pugi::xml_node node, pugi::xml_attribute attribute) {
        std::string value = attribute.value();
        const bool link = std::string_view(attribute.name()).ends_with("href");
        const auto begin = link ? value.find('#') : value.find("url(#");
        if (begin == value.npos) return;
        const auto from = begin + (link ? 1 : 5),
                   to = std::min(value.find(')', from), value.size());
        const std::string part = value.substr(from, to - from);
        const bool painted = !colour_.empty() && all_.parts_.count(part) && !own_.count(part);
        const std::string id = painted ? part + "--" + colour_ : part;
        wanted_.insert({id, {node, part, painted ? colour_ : ""}});
        attribute = value.replace(from, to - from, id).c_str();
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
            const auto [id, wish] = *wanted_.begin();
            wanted_.erase(wanted_.begin());
            if (present_.count(id)) continue;
            if (const auto icon = all_.icons_.find(id); icon != all_.icons_.end()) {
                addIcon(id, icon->second);
                continue;
            }
            const auto part = all_.parts_.find(wish.part);
            if (part == all_.parts_.end())
                fail(wish.user, fmt::format("nothing is called #{}", id));
            source_ = part->second.source;
            part_ = part->second.node;
            auto copy = definitions().append_copy(part_);
            copy.attribute("id") = id.c_str();
            if (!wish.colour.empty()) copy.append_attribute("colour") = wish.colour.c_str();
            fillNode(copy);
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
        // What was copied out of shared parts no longer knows its line; the part it belongs to
        // does.
        const std::string user = values_.count("name") ? " (for \"" + values_["name"] + "\")" : "";
        source_->fail(node.offset_debug() < 0 ? part_ : node, sentence + user);
    }

    /// A part that somebody uses, and its colour where that isn't the drawing's.
    struct Wish {
        pugi::xml_node user;
        std::string part;
        std::string colour;
    };

    const Drawings& all_;
    const XmlSource* source_;
    Values values_;
    std::string colour_;
    pugi::xml_node root_;
    pugi::xml_node part_;
    std::map<std::string, Wish> wanted_;
    std::set<std::string> own_, present_;
};

Drawings::Drawings(const fs::path& sources)
    : folder_(sources / "drawings"), fonts_(sources / "fonts"), rigs_(sources / "skeletons/rigs") {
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
    for (const fs::path& file : filesIn(sources / "skeletons/figures", ".xml")) {
        sources_.push_back(std::make_unique<XmlSource>(file));
        for (const auto row : sources_.back()->root("Figures").children("Figure"))
            figures_[row.attribute("name").value()] = row;
    }
    addParts(folder_ / "shared.svg");
    for (const fs::path& file : filesIn(folder_ / "parts", ".svg")) addParts(file);
}

void Drawings::addParts(const fs::path& file) {
    sources_.push_back(std::make_unique<XmlSource>(file));
    const XmlSource& source = *sources_.back();
    for (const auto node : source.root("svg").children()) {
        if (node.type() != pugi::node_element) continue;
        const std::string id = source.text(node, "id");
        if (!parts_.insert({id, {&source, node}}).second)
            source.fail(node, fmt::format("#{} is drawn twice", id));
    }
}

Drawings::~Drawings() = default;

bool Drawings::has(const std::string& drawing) const {
    return fs::exists(folder_ / (drawing + ".svg"));
}

std::string Drawings::fill(const std::string& drawing, const Values& values,
                           const std::string& more) const {
    const XmlSource source(folder_ / (drawing + ".svg"));
    return Filler(*this, source, values, more).text();
}

}  // namespace pack
