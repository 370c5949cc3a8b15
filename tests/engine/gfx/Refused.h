#pragma once

// While it lives, the graphics driver does nothing when it is asked for this, and gives 0:
//     Refused noBuffers(epoxy_glMapBufferRange);
template <class Result, class... Arguments>
class Refused {
public:
    explicit Refused(Result (*&function)(Arguments...)) : mFunction(function), mReal(function) {
        function = [](Arguments...) { return Result{}; };
    }
    ~Refused() { mFunction = mReal; }
    Refused(const Refused&) = delete;
    Refused& operator=(const Refused&) = delete;

private:
    Result (*&mFunction)(Arguments...);
    Result (*mReal)(Arguments...);
};
