#include "engine/core/Signal.h"

#include "engine/core/Log.h"

namespace engine {

void logCaught(const char* what) {
    try {
        throw;
    } catch (const std::exception& e) {
        logError(what, " failed: ", e.what());
    } catch (...) {
        logError(what, " failed");
    }
}

}  // namespace engine
