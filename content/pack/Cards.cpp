#include <fmt/format.h>

#include <algorithm>

#include "content/pack/ContentTables.h"
#include "content/pack/Figure.h"
#include "content/pack/Kinds.h"

namespace pack {

namespace fs = std::filesystem;

namespace {

/// The client looks for pictures of cards on these sheets, whatever lies on which.
constexpr const char* SHEETS[] = {"cards-01", "cards-02", "cards-03", "cards-04",
                                  "cards-05", "cards-06", "cards-07"};

// Stands in the SVG text until the figure has been measured.
const std::string PLACE = "PLACE-OF-THE-HERO";

/// The picture of one card on its way to the sheet.
struct Miniature {
    std::string name;
    std::string svg;
    std::string head;  // for measuring; empty without a figure
    Portrait hero;
};

/// Puts the eyes of a figure where one looks first, and its hat below the edge.
std::string placeOf(const Miniature& card) {
    constexpr double UNITS = 2, LEFT = -240, TOP = -400;  // of portrait.svg
    constexpr double GROUND = 147, EDGE = 9, EYES = 88, WIDTH = 210;
    const Box head = render(card.head).visibleBox();
    const double top = TOP + head.y * UNITS, height = head.height * UNITS;
    const Portrait& hero = card.hero;
    if (!hero.hasFace) {
        const double size =
            std::min({hero.size, (GROUND - EDGE) / height, WIDTH / (head.width * UNITS)});
        const double middle = LEFT + (head.x + head.width / 2.0) * UNITS;
        return fmt::format("translate({:.1f} {}) scale({:.3f})", 132 - middle * size, GROUND, size);
    }
    const double size = std::min(hero.size, (EYES - EDGE) / (hero.y - top));
    return fmt::format("translate({:.1f} {:.1f}) scale({:.3f})", 124 - hero.x * size,
                       std::max(GROUND, EDGE - top * size), size);
}

DrawnRow finish(const Miniature& card) {
    DrawnRow row{card.name, card.svg};
    if (!card.head.empty()) row.svg.replace(row.svg.rfind(PLACE), PLACE.size(), placeOf(card));
    return row;
}

class CardPainter {
public:
    CardPainter(const fs::path& sources, const Drawings& drawings)
        : rigs_(sources / "skeletons/rigs"),
          drawings_(drawings),
          looks_(sources / "cards.xml"),
          tables_(readContentTables(sources / "game")) {
        for (const fs::path& file : filesIn(sources / "skeletons/figures", ".xml")) {
            files_.push_back(std::make_unique<XmlSource>(file));
            for (const auto row : files_.back()->root("Figures").children("Figure"))
                figures_[row.attribute("name").value()] = {files_.back().get(), row};
        }
        for (const ContentRow& component : tables_["SpellComponent"])
            handlers_[component.text("name")] = component.text("handler");
    }

    void plan(Plan& plan) {
        std::vector<Miniature> all;
        for (const ContentRow& spell : tables_["Spell"])
            plan.attempt([&] { all.push_back(paint(spell)); });
        // Evenly, since the client makes each sheet ready within one frame.
        for (std::size_t i = 0; i < std::size(SHEETS); ++i) {
            const auto begin = all.begin() + i * all.size() / std::size(SHEETS);
            const auto end = all.begin() + (i + 1) * all.size() / std::size(SHEETS);
            const std::string sheet = SHEETS[i];
            std::vector<Miniature> cards(begin, end);
            // The client waits for all of them.
            if (cards.empty()) cards.push_back({"none", drawings_.fill("solid", {}), "", {}});
            Fingerprint sum;
            for (const Miniature& card : cards) sum.add(card.name).add(card.svg).add(card.head);
            plan.jobs.push_back({"cards " + sheet, sum.text(), [name = sheet, cards = cards] {
                                     std::vector<DrawnRow> rows;
                                     for (const Miniature& card : cards)
                                         rows.push_back(finish(card));
                                     return makeSheet(name, rows, ".jpg");
                                 }});
        }
    }

private:
    struct Wearer {
        const XmlSource* rows;
        pugi::xml_node row;
    };

    static std::string teamOf(const ContentRow& spell) {
        const std::string team = spell.text("team");
        return team.empty() ? "neutral" : team;
    }

    Miniature paint(const ContentRow& spell) {
        Miniature card{spell.text("name"), "", "", {}};
        const auto own = looks_.root("Cards").find_child(
            [&](pugi::xml_node row) { return card.name == row.attribute("name").value(); });
        Values values = sceneOf(spell, own);
        values["name"] = card.name;
        for (const auto attribute : own.attributes()) values[attribute.name()] = attribute.value();
        const auto figure = figures_.find("unit-" + figureOf(tables_, pieceOf(spell)));
        if (figure == figures_.end() || values.count("scene")) {
            values.emplace("scene", "to-be-drawn");
            card.svg = drawings_.fill("card-picture", values, "<g id=\"hero\"/>");
            return card;
        }
        const auto& [rows, row] = figure->second;
        card.hero = portrait(Figure(rigs_, *rows, row, values["colour"]));
        values["hero"] = PLACE;
        card.svg = drawings_.fill("card-picture", values, card.hero.svg);
        card.head = drawings_.fill("portrait", values, card.hero.svg);
        return card;
    }

    /// Each team has a few scenes; a card whose row names no place always gets the same one.
    Values sceneOf(const ContentRow& spell, pugi::xml_node own) {
        const std::string team = teamOf(spell), rarity = spell.text("category");
        Values values{{"colour", team}, {"rarity", rarity.empty() ? "common" : rarity}};
        std::vector<pugi::xml_node> scenes;
        for (const auto scene : looks_.root("Cards").children("Scene"))
            if (team == scene.attribute("team").value()) scenes.push_back(scene);
        const auto chance =
            std::stoul(Fingerprint().add(spell.text("name")).text().substr(0, 6), nullptr, 16);
        values["shift"] = std::to_string(int(chance / 16 % 33) - 16);
        if (!scenes.empty() && !own.attribute("place"))
            for (const auto attribute : scenes[chance % scenes.size()].attributes())
                values[attribute.name()] = attribute.value();
        if (rarity == "legendary") values["halo"] = "gold", values["sky"] = "rays";
        return values;
    }

    /// The unit or building that the card brings.
    std::string pieceOf(const ContentRow& spell) {
        if (const std::string unit = spell.text("unitOrBuildingDisplay"); !unit.empty())
            return unit;
        for (const std::string& component : spell.list("component"))
            if (handlers_[component] == "ConstructSpell") return spell.text("name");
        return "";
    }

    const fs::path rigs_;
    const Drawings& drawings_;
    XmlSource looks_;
    ContentTables tables_;
    std::vector<std::unique_ptr<XmlSource>> files_;
    std::map<std::string, Wearer> figures_;
    std::map<std::string, std::string> handlers_;
};

}  // namespace

void planCards(const fs::path& sources, const Drawings& drawings, Plan& plan) {
    if (!fs::exists(sources / "cards.xml")) return;
    plan.attempt([&] { CardPainter(sources, drawings).plan(plan); });
}

}  // namespace pack
