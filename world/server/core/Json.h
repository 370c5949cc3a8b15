#pragma once

#include <boost/json/object.hpp>
#include <boost/json/value.hpp>

namespace world {

// The object that stands there, or a new one in place of anything else.
inline boost::json::object& objectIn(boost::json::value& place) {
    return place.is_object() ? place.get_object() : place.emplace_object();
}

}  // namespace world
