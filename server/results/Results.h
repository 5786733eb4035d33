#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "wire/messages/Match.h"

namespace server {

class Book;
class Database;
class Versions;

/// The experience that players have got out of their matches. Each match counts once, however often
/// they ask.
class Results {
public:
    Results(Database& database, Book& book, Versions& versions);

    /// The match is over, and this is what it was worth to the player.
    void count(const std::string& match, const std::string& user, std::int64_t experience);
    /// What the player got before there was a book.
    std::int64_t oldExperienceOf(const std::string& user) const;
    /// The message that tells the player of the result.
    wire::MatchRedeemed redeem(const std::string& match, const std::string& user,
                               const std::string& scenario, const std::string& winner);
    /// Adds to each such message what the feature knows of the match.
    using Completion = std::function<void(const std::string& match, const std::string& user,
                                          wire::MatchRedeemed& result)>;
    void complete(Completion completion) { completions_.push_back(std::move(completion)); }
    bool isRedeemed(const std::string& match, const std::string& user) const;
    // For the start of a session.
    std::vector<std::string> wonScenarios(const std::string& user) const;
    json::object levelOf(const std::string& user) const;

private:
    Database& database_;
    Book& book_;
    Versions& versions_;
    std::vector<Completion> completions_;
};

}  // namespace server
