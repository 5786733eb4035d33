#include "server/content/Economy.h"

#include "server/content/TableRows.h"

namespace server {

Economy::Economy(const json::object& tables) { loadOnlyRow(tables, "Economy", *this); }

}  // namespace server
