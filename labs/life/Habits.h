#pragma once

#include <span>

namespace lab {

class Villager;

/// Something that players do now and then.
struct Habit {
    const char* name;
    /// False when there is nothing to do.
    bool (*begin)(Villager& player);
};

std::span<const Habit> shoppingHabits();
std::span<const Habit> collectingHabits();
std::span<const Habit> socialHabits();
std::span<const Habit> questHabits();
std::span<const Habit> tournamentHabits();

}  // namespace lab
