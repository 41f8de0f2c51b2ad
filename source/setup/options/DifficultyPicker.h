#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "setup/options/MatchOptions.h"

class ChoiceRow;
class GameObject;
class Text;

// The difficulty row of the match settings, with its dial. Its last option opens a window in which batting and bowling each get
// a difficulty of their own.
class DifficultyPicker : public Component
{
    REFLECTED(DifficultyPicker);

public:
    Listeners<> onChanged;

    // The difficulty that decides costs and rewards: for a custom choice the easier of its two.
    GameDifficulty                         GetDifficulty() const { return m_Difficulty; }
    const std::optional<CustomDifficulty>& GetCustom() const { return m_Custom; }
    void                                   SetDifficulty(GameDifficulty difficulty);
    void                                   SetOffersCustom(bool offersCustom);

    bool GetIsWindowOpen() const;
    void CloseWindow();  // without applying its values

protected:
    void OnCreate() override;

private:
    void OnChosen(int option);
    void OpenWindow();
    void OnConfirm();
    void Show();

    Handle<ChoiceRow>  m_Difficulties;
    Handle<Text>       m_Hint;
    Handle<GameObject> m_Needle;
    Handle<GameObject> m_Window;
    Handle<ChoiceRow>  m_BattingDiff;
    Handle<ChoiceRow>  m_BowlingDiff;

    GameDifficulty                  m_Difficulty = GameDifficulty::EASY;
    std::optional<CustomDifficulty> m_Custom;
};
