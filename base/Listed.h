#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>
#include <concepts>

#include "base/ServerLoaded.h"

namespace quill {

/// A record whose fields are called as in the data. A list below it names them, as with messages:
///
///     struct Team : Listed<Team> {
///         std::string name;
///         bool active = false;
///     };
///     BOOST_DESCRIBE_STRUCT(Team, (), (name, active))
template <class Record, std::derived_from<ServerLoaded> Base = ServerLoaded>
class Listed : public Base {
protected:
    void fields(Fields& field) override {
        if constexpr (!std::same_as<Base, ServerLoaded>) Base::fields(field);
        using Own = boost::describe::describe_members<Record, boost::describe::mod_public>;
        boost::mp11::mp_for_each<Own>(
            [&](auto member) { field(member.name, static_cast<Record*>(this)->*member.pointer); });
    }
};

}  // namespace quill
