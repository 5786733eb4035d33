#pragma once

#include <limits>
#include <string_view>
#include <vector>

namespace pack {

/// What a column of a content table may hold.
struct Rule {
    enum Kind { TEXT, FLAG, WHOLE, REAL, DATE, ZONE, ZONES, NAME, WORDS, AMOUNT, COPIES, REWARD };

    Kind kind = TEXT;
    /// For NAME the tables in which the name may stand, for WORDS the words, see hasWord(), for
    /// AMOUNT those that are allowed besides numbers and formulas.
    std::string_view allowed;
    double least = std::numeric_limits<double>::lowest();
    double most = std::numeric_limits<double>::max();
    bool isNeeded = false;
    bool isList = false;
    /// Several values in one text, separated by commas.
    bool isJoined = false;

    constexpr Rule needed() const { return with(&Rule::isNeeded); }
    constexpr Rule list() const { return with(&Rule::isList); }
    constexpr Rule joined() const { return with(&Rule::isJoined); }

private:
    constexpr Rule with(bool Rule::*mark) const {
        Rule rule = *this;
        rule.*mark = true;
        return rule;
    }
};

struct Column {
    std::string_view name;
    Rule rule;
};

struct TableForm {
    std::string_view name;
    std::vector<Column> columns;
};

/// All tables of a content version.
const std::vector<TableForm>& contentTables();

/// Names whose meaning the rules know, and what their values are: kinds of effects, specials of
/// pieces.
struct Meaning {
    std::string_view names;  // see hasWord()
    Rule value;
};
const std::vector<Meaning>& effectKinds();
const std::vector<Meaning>& pieceSpecials();

/// What a component of a card may tell the handler that carries it out.
struct HandlerForm {
    std::string_view handler;
    std::string_view commands;  // see hasWord(); "none" for no command
    Rule value;                 // the first one
};
const std::vector<HandlerForm>& spellHandlers();

}  // namespace pack
