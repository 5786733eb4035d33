#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"

namespace server {

class Book;
class Greeting;
class Rewards;
class StartData;
struct Cause;

/// Tells players which cards and castles they own.
class Collection {
public:
    Collection(Book& book, Rewards& rewards, StartData& startData, Greeting& greeting);
};

/// Puts the cards into the book, each as often as it is in the list.
void addCards(Book& book, const std::string& account, const std::vector<std::string>& cards,
              const Cause& cause);

/// How many of each of these cards the player has, as clients read it.
quill::OrderedMap<std::int32_t> countCards(const Book& book, const std::string& account,
                                           const std::vector<std::string>& cards);

}  // namespace server
