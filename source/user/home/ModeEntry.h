#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Orvel::UI
{
class StateMachine;
}
struct MatchKind;

// What a card of the home screen does. Define one in a .cpp file of the mode, and the home screen knows it:
//
//     const ModeEntry s_Quiz({ .card = "Quiz", .open = [](Orvel::UI::StateMachine& menu) { menu.Open("QuizView"); } });
//
// Until then the card is hidden.
// The home screen checks the level gate and runs the first-time guidance before it calls `open`.
class ModeEntry
{
public:
    struct Plan
    {
        std::string card;  // the name of its object in content/UI/Menu/ModeCards.scene

        std::function<void(Orvel::UI::StateMachine& menu)> open;

        // Optional, asked whenever the home screen is shown. Empty: the card's usual note, and no ribbon.
        std::function<std::string()> getNote;    // "Chapter 3 of 8"
        std::function<std::string()> getRibbon;  // "New"

        // Optional: the main menu has just loaded, with the last match's entry still in the GameManager. A mode that the player
        // is coming back from may open its own screen.
        std::function<void(Orvel::UI::StateMachine& menu, const MatchKind& last)> onMenuLoaded;
    };

    explicit ModeEntry(Plan plan);

    static const std::vector<Plan>& GetAll();
    static const Plan*              Find(std::string_view card);
};
