/*
 * Keeps one difficulty, or a custom pair for batting and bowling, and shows it in the row, the
 * hint and the dial. A choice in the row goes through OnChosen, one in the window through
 * OnConfirm; both store the values, redraw with Show and then call onChanged. SetDifficulty does
 * the same without the call, for code that sets the value itself. While m_Custom is set,
 * m_Difficulty holds the easier of its two.
 */
#include "setup/options/DifficultyPicker.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"

#include <fmt/format.h>

REFLECT(DifficultyPicker)
{
    FIELD(m_Difficulties);
    FIELD(m_Hint);
    FIELD(m_Needle);
    FIELD(m_Window);
    FIELD(m_BattingDiff);
    FIELD(m_BowlingDiff);
    METHOD(CloseWindow);
    METHOD(OnConfirm);
}

namespace
{
constexpr int CustomOption = 3;  // after the three difficulties

struct DifficultyLook
{
    const char* name;
    float       needleDegrees;
    const char* hint;
};
// Indexed by the value of GameDifficulty, which is also the option's number in the row, so the
// order must stay the same in all three.
constexpr DifficultyLook DifficultyLooks[] = { { "Easy", 60, "Generous timing and a forgiving opponent" },
                                               { "Medium", 0, "Tighter timing and a sharper opponent" },
                                               { "Hard", -60, "Only the best timing will do" } };

const DifficultyLook& GetLook(GameDifficulty difficulty)
{
    return DifficultyLooks[static_cast<int>(difficulty)];
}

std::string DescribeCustom(const CustomDifficulty& custom)
{
    const auto say = [](const char* words) { return Language::Get().TranslateWords(words); };
    return fmt::format("{}: {}   {}: {}", say("Batting"), say(GetLook(custom.batting).name), say("Bowling"),
                       say(GetLook(custom.bowling).name));
}
}

void DifficultyPicker::OnCreate()
{
    m_Difficulties.Get()->onChosen.Add(this, &DifficultyPicker::OnChosen);
    // Lets the player change the pair while the custom option is already the chosen one.
    m_Difficulties.Get()->GetOption(CustomOption).onPressedAgain.Add(this, &DifficultyPicker::OpenWindow);
}

void DifficultyPicker::SetOffersCustom(bool offersCustom)
{
    m_Difficulties.Get()->GetOption(CustomOption).GetGameObject().SetActive(offersCustom);
}

void DifficultyPicker::SetDifficulty(GameDifficulty difficulty)
{
    m_Difficulty = difficulty;
    m_Custom.reset();
    Show();
}

void DifficultyPicker::OnChosen(int option)
{
    // Nothing is stored yet: the choice counts only after OnConfirm, and closing the window puts
    // the row back.
    if (option == CustomOption)
        return OpenWindow();
    SetDifficulty(static_cast<GameDifficulty>(option));
    m_Difficulties.Get()->Pop(option);
    onChanged.Call();
}

void DifficultyPicker::Show()
{
    constexpr float NeedleSeconds = 0.2f;

    m_Difficulties.Get()->SetChosen(m_Custom ? CustomOption : static_cast<int>(m_Difficulty));
    SetWords(m_Hint, m_Custom ? DescribeCustom(*m_Custom) : GetLook(m_Difficulty).hint);
    // Stops a turn that is still running; otherwise two tweens would pull the needle to different
    // angles after quick choices.
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start({ m_Needle.Get()->GetTransform(),
                          &Transform::GetLocalRotation,
                          &Transform::SetLocalRotation,
                          FromEulerDegrees({ 0, 0, GetLook(m_Difficulty).needleDegrees }),
                          NeedleSeconds,
                          { .group = this } });
}

bool DifficultyPicker::GetIsWindowOpen() const
{
    return m_Window.Get()->GetIsActive();
}

void DifficultyPicker::OpenWindow()
{
    // Starts from what is in force: with plain Medium both rows show Medium, with a custom pair
    // each shows its own value.
    const CustomDifficulty shown = m_Custom.value_or(CustomDifficulty{ m_Difficulty, m_Difficulty });
    SetShown(m_Window, true);
    m_BattingDiff.Get()->SetChosen(static_cast<int>(shown.batting));
    m_BowlingDiff.Get()->SetChosen(static_cast<int>(shown.bowling));
}

void DifficultyPicker::CloseWindow()
{
    SetShown(m_Window, false);
    // The row may still mark the custom option that opened the window; this marks the stored
    // choice again.
    Show();
}

void DifficultyPicker::OnConfirm()
{
    const int batting = m_BattingDiff.Get()->GetChosen(), bowling = m_BowlingDiff.Get()->GetChosen();
    CloseWindow();
    // Two equal values are no custom choice: Hard and Hard become plain Hard, and m_Custom is
    // emptied.
    if (batting == bowling)
        return OnChosen(batting);
    m_Custom     = { static_cast<GameDifficulty>(batting), static_cast<GameDifficulty>(bowling) };
    // Works because the values rise with the difficulty: Easy batting with Hard bowling gives
    // Easy.
    m_Difficulty = std::min(m_Custom->batting, m_Custom->bowling);
    Show();
    onChanged.Call();
}
