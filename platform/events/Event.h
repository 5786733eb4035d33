#pragma once

#include <string_view>

namespace platform {

/// The data of events that carry none.
struct Nothing {};

/// The name of an event together with the type of its data, so that sender and listener agree
/// when the program is compiled:
///     inline constexpr Event<StateChange> DISPLAYED{"StateEvent.DISPLAYED"};
template <class Data = Nothing>
struct Event {
    std::string_view name;

    constexpr explicit Event(std::string_view text) : name(text) {}
};

/// Tells at run time whether two events carry the same type of data: its address does.
template <class Data>
inline char dataType;

}  // namespace platform
