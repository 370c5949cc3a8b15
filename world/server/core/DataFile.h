#pragma once

#include <boost/json/parse.hpp>
#include <stdexcept>
#include <string>

#include "engine/io/Files.h"

namespace world {

// A JSON file of `data`, which may have comments and a comma at a list's end. Throws without it,
// and names it.
inline boost::json::object readDataFile(const std::string& file) {
    auto text = engine::files::read(file);
    if (!text) throw std::runtime_error("there is no " + file);
    boost::json::parse_options options;
    options.allow_comments = options.allow_trailing_commas = true;
    try {
        return boost::json::parse(*text, {}, options).as_object();
    } catch (const std::exception& error) {
        throw std::runtime_error(file + ": " + error.what());
    }
}

}  // namespace world
