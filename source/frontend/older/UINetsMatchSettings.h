#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/bowling/BowlingSide.h"

#include <array>
#include <optional>
#include <vector>

class Text;

// The older settings for the nets, changed with arrows. The present ones are in modes/nets.
class UINetsMatchSettings : public Component
{
    REFLECTED(UINetsMatchSettings);

public:
    struct Settings
    {
        bool                 isUserBatting = true;
        Defines::BatsmanHand batsmanType   = Defines::BatsmanHand::kRightHand;
        Defines::BowlerType  bowlerType    = Defines::BowlerType::kFast;
        Defines::BowlerArm   bowlerArm     = Defines::BowlerArm::kRight;
        BowlingSide          bowlingside   = BowlingSide::kRoundTheWicket;
    };
    static inline std::optional<Settings> s_Chosen;  // none before the player has confirmed

protected:
    void OnEnable() override;

private:
    void OnButtonClick(int button);  // 1: bat, 2: bowl, 0: confirm
    void OnRightArrowClicked(int group) { Step(group, 1); }
    void OnLeftArrowClicked(int group) { Step(group, -1); }
    void Step(int group, int by);
    void ShowChoices();

    Handle<GameObject>        m_UserTypeSelection;
    Handle<GameObject>        m_Choices;
    std::vector<Handle<Text>> m_Texts;  // hand, type, arm, side
    std::array<int, 4>        m_Indices{};
    bool                      m_IsUserBatting = true;
};
