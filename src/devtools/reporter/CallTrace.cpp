#include "devtools/reporter/CallTrace.h"

#include <boost/algorithm/string/replace.hpp>
#include <boost/stacktrace.hpp>
#include <utility>

namespace game::QY {

CallTrace CallTrace::here() {
    CallTrace trace;
    for (const auto& frame : boost::stacktrace::stacktrace())
        trace.mUnnamed.push_back(frame.address());
    return trace;
}

const std::string& CallTrace::text() const {
    for (const void* address : std::exchange(mUnnamed, {})) {
        // It is where the call returns to, which may be the next function already.
        boost::stacktrace::frame call(static_cast<const char*>(address) - 1);
        std::string line = boost::stacktrace::to_string(call);
        // The program's name says nothing beside a function's.
        if (!line.starts_with("0x")) line.erase(std::min(line.rfind(" in "), line.size()));
        boost::replace_all(line,
                           "std::__cxx11::basic_string<char, std::char_traits<char>, "
                           "std::allocator<char> >",
                           "std::string");
        mText += line + "\n";
        // Up to here, they are the log's own.
        if (line.starts_with("engine::log") || line.starts_with("void engine::log")) mText.clear();
    }
    return mText;
}

}  // namespace game::QY
