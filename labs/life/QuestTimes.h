#pragma once

namespace lab {

/// Prints how many matches each quest takes with the first deck of whoever may get it, and returns
/// whether it is never more than five.
bool showQuestTimes();

}  // namespace lab
