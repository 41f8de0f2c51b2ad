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

// The action of a card on the home screen. Define one in a .cpp file of the mode, and the home screen finds it:
//
//     const ModeEntry s_Quiz({ .card = "Quiz", .open = [](Orvel::UI::StateMachine& menu) { menu.Open("QuizView"); } });
//
// A card without one is hidden. Before calling `open`, the home screen checks the player's level, and runs the guide for new
// players.
class ModeEntry
{
public:
    struct Plan
    {
        std::string card;  // the name of its object in content/UI/Menu/ModeCards.scene

        std::function<void(Orvel::UI::StateMachine& menu)> open;

        // Optional: called whenever the home screen is shown. Empty: the card keeps its usual note, and has no ribbon.
        std::function<std::string()> getNote;    // "Chapter 3 of 8"
        std::function<std::string()> getRibbon;  // "New"

        // Optional: the main menu has just loaded, with the last match's entry still in the GameManager. A mode that the player
        // is coming back from may open its own screen.
        std::function<void(Orvel::UI::StateMachine& menu, const MatchKind& last)> onMenuLoaded;

        // Optional: a message of the inbox leads to one of the mode's tabs.
        std::function<void(Orvel::UI::StateMachine& menu, const std::string& tab)> openTab;
    };

    explicit ModeEntry(Plan plan);

    static const std::vector<Plan>& GetAll();
    static const Plan*              Find(std::string_view card);
};

// For a card that is closed to guests: says so, and leads to the profile, where they make an account.
void AskToSignIn(Orvel::UI::StateMachine& menu, std::string_view why);
