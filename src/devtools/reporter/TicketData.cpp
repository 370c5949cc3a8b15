/*
 * Turns a log line into a ticket: type, message, stack trace, time and, where the settings ask for
 * it, a screenshot. The constructor starts the capture, which waits for the end of the frame, so a
 * ticket has no picture at first. Tickets of one frame share one bitmap through a static weak
 * pointer. Release drops the picture and marks the ticket as created, but leaves its texts
 * readable.
 */
#include "devtools/reporter/TicketData.h"

#include <SDL_surface.h>

#include <algorithm>

#include "base/formats/TextFormat.h"
#include "engine/gfx/RenderTarget.h"
#include "engine/ui/Ui.h"
#include "pool/core/PoolCore.h"

namespace game::QY {
namespace {

QY_LogType typeOf(LogLevel level) {
    // In the order of LogLevel, which indexes it. The way through the name is needed because
    // QY_LogType holds bits: level 2 is "Error", whose value is 1.
    constexpr const char* kNames[] = {"Log", "Warning", "Error", "Assert", "Exception"};
    return EnumUtils::StringToEnum<QY_LogType>(kNames[static_cast<int>(level)]);
}

// Year, month, day, hour, minute and second.
std::vector<TextValue> partsOf(DateTime time) {
    auto day = std::chrono::floor<std::chrono::days>(time);
    std::chrono::year_month_day date(day);
    std::chrono::hh_mm_ss clock(time - day);
    return {static_cast<int>(date.year()),     static_cast<unsigned>(date.month()),
            static_cast<unsigned>(date.day()), clock.hours().count(),
            clock.minutes().count(),           clock.seconds().count()};
}

Bitmap scaledBilinear(Bitmap whole, float ratio) {
    // Rounds down and stays between 1 and the old length: at a ratio of 0.5, 101 becomes 50 and 1
    // stays 1, and a ratio above 1 enlarges nothing.
    auto side = [&](int length) { return std::clamp(static_cast<int>(length * ratio), 1, length); };
    // The surface borrows the bitmap's pixels without copying them, so the bitmap must outlive it.
    auto surfaceOf = [](Bitmap& bitmap) {
        return std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>(
            SDL_CreateRGBSurfaceWithFormatFrom(bitmap.pixels.data(), bitmap.width, bitmap.height,
                                               32, bitmap.width * 4, SDL_PIXELFORMAT_RGBA32),
            SDL_FreeSurface);
    };
    Bitmap small(side(whole.width), side(whole.height));
    // SDL returns nonzero on failure; the picture is then kept at full size.
    if (SDL_SoftStretchLinear(surfaceOf(whole).get(), nullptr, surfaceOf(small).get(), nullptr))
        return whole;
    return small;
}

// The window's own picture is gone after the swap, and was never drawn if nobody watches.
Bitmap screenShot(const QY_Settings& settings) {
    Ui& ui = Ui::get();
    RenderTarget target(static_cast<int>(ui.stage.screen.x), static_cast<int>(ui.stage.screen.y));
    ui.stage.gather(Engine::get().root());
    ui.paint(&target);
    Bitmap shot = target.read();
    if (settings.isCompress) shot = scaledBilinear(std::move(shot), settings.ComplessRatio);
    shot.isOpaque = settings.Format == "RGB24";
    if (shot.isOpaque) {
        // Sets the top byte, the alpha, and keeps the colour: 0x00123456 becomes 0xFF123456.
        for (uint32_t& pixel : shot.pixels) pixel |= 0xFF000000;
    }
    return shot;
}

}  // namespace

TicketData::TicketData(std::string condition, CallTrace stackTrace, LogLevel level, DateTime time)
    : _logType(typeOf(level)),
      _condition(std::move(condition)),
      _stackTrace(std::move(stackTrace)),
      _time(time) {
    const QY_Settings& settings = QY_Settings::Instance();
    // targetLevels is a sum of QY_LogType bits: 17 takes Error (1) and Exception (16), but 17 & 4
    // is 0, so a Warning gets no picture.
    if (settings.IsCreateScreenShot && (settings.targetLevels & static_cast<int>(_logType)))
        start(mCapture, GenerateScreenShot());
}

DateTime TicketData::now() {
    return UtilityTime::GetDateTime(
        std::chrono::system_clock::to_time_t(poolOf<PoolCore>().deviceClock()));
}

Routine<> TicketData::GenerateScreenShot() {
    // Weak, so that the bitmap is freed with the last ticket that holds it.
    static std::weak_ptr<const Bitmap> last;
    static uint64_t lastFrame = 0;
    co_await endOfFrame();
    uint64_t frame = Engine::get().tick().frame;
    if (std::exchange(lastFrame, frame) == frame) _tex = last.lock();
    if (_tex) co_return;
    try {
        last = _tex = std::make_shared<Bitmap>(screenShot(QY_Settings::Instance()));
    } catch (const DriverRefusal&) {
        // It goes without; an error here would make the next ticket.
    }
}

std::string TicketData::TimeToString() const {
    // Only month and day are padded: 7:08:09 on 5 March 2024 gives "20240305_7-8-9". There are no
    // colons or slashes, as it serves as a file name.
    return formatText("{0}{1:D2}{2:D2}_{3}-{4}-{5}", partsOf(_time));
}

std::string TicketData::ToString() const {
    return text("[LogType : ", EnumUtils::EnumToString(_logType), "]\n [Message : ", _condition,
                "]\n [StackTrace : ", StackTrace(), "]");
}

std::string TicketData::Debug() const {
    return text("[HasScreenShot : ", trueOrFalse(HasScreenShot()),
                "]\n [Time : ", formatText("{0}/{1:D2}/{2:D2} {3}:{4:D2}:{5:D2}", partsOf(_time)),
                "]");
}

void TicketData::Release() {
    // The capture is stopped first; one still waiting for the end of the frame would otherwise set
    // the picture again.
    mCapture.clear();
    _tex = nullptr;
    _isCreated = true;
}

}  // namespace game::QY
