#pragma once

#include <boost/json/array.hpp>
#include <boost/json/object.hpp>
#include <boost/json/value.hpp>
#include <string>
#include <string_view>

// Short ways to read a row or a record, in which what is left out is 0 or empty.
namespace world {

namespace json = boost::json;

template <class Number = int>
Number numberAt(const json::object& row, std::string_view column) {
    const json::value* value = row.if_contains(column);
    return value ? value->to_number<Number>() : 0;
}

inline std::string textAt(const json::object& row, std::string_view column) {
    const json::value* value = row.if_contains(column);
    return value ? std::string(value->as_string()) : "";
}

inline const json::array& listAt(const json::object& row, std::string_view column) {
    static const json::array none;
    const json::value* value = row.if_contains(column);
    return value ? value->as_array() : none;
}

}  // namespace world
