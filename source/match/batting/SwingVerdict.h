#pragma once

#include <string_view>

class Ball;
class BatsmanController;
struct DismissalRule;

// What the player reads about the shot that he has played.
struct SwingVerdict
{
    enum class Tone { Plain, Good, Bad };

    std::string_view words;
    Tone             tone = Tone::Plain;
};

SwingVerdict GetSwingVerdict(const BatsmanController& batsmen, const Ball& ball);

// Why the last swing at this ball was no shot. Nothing if there was none.
std::string_view GetRefusal(const BatsmanController& batsmen);

// Why that got him out, once he is.
std::string_view GetReasonOut(const BatsmanController& batsmen, const Ball& ball, const DismissalRule& wayOut);
