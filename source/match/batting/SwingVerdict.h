#pragma once

#include <string_view>

class Ball;
class BatsmanController;
struct DismissalRule;

// What the player is told about the last shot.
struct SwingVerdict
{
    enum class Tone { Plain, Good, Bad };

    std::string_view words;
    Tone             tone = Tone::Plain;
};

SwingVerdict GetSwingVerdict(const BatsmanController& batsmen, const Ball& ball);

// Why the last swing at this ball was refused; empty if none was.
std::string_view GetRefusal(const BatsmanController& batsmen);

// Why the batsman is out.
std::string_view GetReasonOut(const BatsmanController& batsmen, const Ball& ball, const DismissalRule& wayOut);
