/*
 * Rethrows the exception being handled to get at its message, so it must be called inside a catch
 * block.
 */
#include "engine/core/Signal.h"

#include "engine/core/Log.h"

namespace engine {

void logCaught(const char* what) {
    try {
        throw;
    } catch (const std::exception& e) {
        log(LogLevel::Exception, text(what, " failed: ", e.what()));
    } catch (...) {
        log(LogLevel::Exception, text(what, " failed"));
    }
}

}  // namespace engine
