#pragma once

#include "online/ranked/RankedPlayerPicker.h"
#include "ui/framework/AnimatableState.h"

#include <string>

class RankedCard;
class Text;

// New cards, turned over one by one, five at a time.
class GeneratedCardsView : public Orvel::UI::AnimatableState
{
    REFLECTED(GeneratedCardsView);

public:
    static void Open(IUIStateMachine& menu, RankedCards cards, std::string title);

    void OnClickBack() override { OnNext(); }

protected:
    void OnShow() override;

private:
    Routine ShowPage();
    void    OnNext();  // to the other cards, then back to the hub

    static inline RankedCards s_Cards;
    static inline std::string s_Title;

    Handle<Text>                    m_PackName;
    std::vector<Handle<RankedCard>> m_Cards;
    Handle<GameObject>              m_NextButton;
    std::size_t                     m_Page = 0;
};
