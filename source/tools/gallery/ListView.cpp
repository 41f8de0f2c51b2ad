/*
 * Fills a long list with 500 made-up balls each time the view is shown. The list gets a count and
 * the function Fill, which works out a row from its ball number alone, so filling a row again
 * gives the same words.
 */
#include "tools/gallery/ListView.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/LongList.h"
#include "engine/ui/Text.h"

#include <fmt/format.h>

REFLECT(ListView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Balls);
}

namespace
{
constexpr int BallCount    = 500;
constexpr int BallsPerOver = 6;

struct Outcome
{
    const char* words;
    const char* runs;
};
constexpr Outcome Outcomes[] = { { "Left alone outside off", "0" },  { "Pushed into the covers", "1" },
                                 { "Beaten by the swing", "0" },     { "Driven through the gap", "4" },
                                 { "Worked off the pads", "2" },     { "Caught at second slip", "W" },
                                 { "Blocked on the back foot", "0" } };

void SetWords(GameObject& row, const char* part, const std::string& words)
{
    // The row must have a part of this name with a Text on it, as neither is checked.
    row.FindBelow(part)->Get<Text>()->SetText(words);
}

void Fill(GameObject& row, int ball)
{
    // Mixes the outcomes without random numbers: ball 4 gives 16 + 1 = 17, and 17 % 7 = 3 is the
    // drive for four.
    const Outcome& outcome = Outcomes[static_cast<std::size_t>(ball * ball + ball / 3) % std::size(Outcomes)];
    row.Get<Image>()->SetLook(ball % 2 == 0 ? "RowEven" : "RowOdd");
    SetWords(row, "Name", outcome.words);
    // Balls count from 0 but are shown from 1: ball 13 is "Over 3, ball 2".
    SetWords(row, "Note", fmt::format("Over {}, ball {}", ball / BallsPerOver + 1, ball % BallsPerOver + 1));
    SetWords(row, "Value", outcome.runs);
}
}

void ListView::OnShow()
{
    if (LongList* balls = m_Balls.Get())
        balls->Show(BallCount, Fill);
}
