#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>
#include <boost/pfr/tuple_size.hpp>
#include <type_traits>

namespace quill {

/// Visits each field of a plain record with its name. BOOST_DESCRIBE_STRUCT lists them below it.
template <class Record, class Visit>
void eachField(Record& record, Visit visit) {
    if constexpr (!std::is_empty_v<Record>) {
        using Fields = boost::describe::describe_members<Record, boost::describe::mod_public>;
        static_assert(boost::mp11::mp_size<Fields>::value == boost::pfr::tuple_size_v<Record>,
                      "the list below the record lacks a field");
        boost::mp11::mp_for_each<Fields>(
            [&](auto field) { visit(field.name, record.*field.pointer); });
    }
}

}  // namespace quill
