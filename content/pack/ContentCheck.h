#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "content/pack/Columns.h"
#include "content/pack/ContentTables.h"

namespace pack {

/// Finds what would go wrong in the game: unknown columns, names that don't exist, values out of
/// range, missing texts.
class ContentCheck {
public:
    explicit ContentCheck(const ContentTables& tables);

    /// Each as "file:line: sentence".
    std::vector<std::string> faults();

private:
    using Names = std::set<std::string, std::less<>>;

    void fault(const ContentRow& row, const std::string& sentence);

    // What each column may hold: ContentCheck.cpp
    void checkTable(const TableForm& form);
    void checkNeeded(const TableForm& form, std::string_view column,
                     const std::vector<ContentRow>& rows);
    void checkRow(const TableForm& form, const ContentRow& row);
    void checkColumn(const Column& column, const ContentRow& row, const boost::json::value& value);
    void checkValue(const Column& column, const ContentRow& row, const boost::json::value& value);
    void checkNumber(std::string_view column, const Rule& rule, const ContentRow& row,
                     double number);
    void checkText(std::string_view column, const Rule& rule, const ContentRow& row,
                   const std::string& text);
    /// The row of the name in one of the tables; null when there is none.
    const ContentRow* find(std::string_view tables, std::string_view name) const;
    bool exists(std::string_view tables, std::string_view name) const {
        return find(tables, name) != nullptr;
    }

    // What cards do: ContentCards.cpp
    void checkCard(const ContentRow& card);
    void checkConditions(const ContentRow& card);
    void checkAim(const ContentRow& card);
    void checkReach(const ContentRow& card);
    void checkComponent(const ContentRow& component);
    void checkHandlerValue(const HandlerForm& form, const std::string& value,
                           const ContentRow& component);

    // What else belongs together: ContentRelations.cpp
    void checkPiece(const ContentRow& piece);
    void checkEffect(const ContentRow& effect);
    void checkCollectible(const ContentRow& card);
    void checkDeck(const ContentRow& deck);
    /// What is sold together may be played together.
    void checkBundled(const ContentRow& item);
    /// A limit for all decks.
    double limit(std::string_view name) const;
    /// How many cards the list has.
    double checkCards(const ContentRow& row, std::string_view cards, std::string_view team);
    void checkInDeck(const ContentRow& card, const ContentRow& deck,
                     const std::vector<std::string>& teams);
    void checkScenario(const ContentRow& scenario);
    /// Whatever players read about a row must be written.
    void checkTexts();
    /// "squire,3"
    bool areCopies(const std::string& text) const;
    /// "cardPoints,50" or "pack,booster_pack"
    bool isReward(const std::string& text) const;
    void checkPlace(const ContentRow& scenario, const std::string& entry, Names& tiles);
    void checkNeededRows();
    /// The name must be one that the rules know, and the value what they take it for.
    void checkMeaning(const std::vector<Meaning>& meanings, std::string_view name,
                      const std::string& value, const ContentRow& row);
    void checkType(const ContentRow& row, const std::string& type);
    void checkTextOf(const ContentRow& row, const std::string& key);
    /// A card that players see has a title and a text.
    void checkShown(const ContentRow& row, const std::string& card);

    const ContentTables& tables_;
    using RowsByName = std::map<std::string, const ContentRow*, std::less<>>;
    std::map<std::string, RowsByName, std::less<>> rows_;  // by table
    Names creatureTypes_;
    Names textKeys_;
    std::vector<std::string> faults_;
};

}  // namespace pack
