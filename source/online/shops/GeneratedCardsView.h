#pragma once

#include "online/ranked/RankedPlayerPicker.h"
#include "ui/framework/AnimatableState.h"

#include <functional>
#include <string>
#include <vector>

class RankedCard;
class Text;

// New cards, five to a page, which turn over by themselves; then the player may leaf through them. What the team has twice is offered
// for sale afterwards.
class GeneratedCardsView : public Orvel::UI::AnimatableState
{
    REFLECTED(GeneratedCardsView);

public:
    // `onClose` leads on; without it the way is back.
    static void Open(IUIStateMachine& menu, RankedCards cards, std::string title, std::function<void()> onClose = {});

    void OnClickBack() override { OnNext(); }

protected:
    void OnShow() override;
    void OnHide() override;

private:
    Routine     ShowCards();
    void        ShowPage(std::size_t page, bool isFaceUp);
    void        ShowFace(std::size_t card, std::size_t place);
    void        Step(int pages);
    void        OnNext();
    std::size_t CountPages() const;
    void        ShowControls(bool areShown);

    static inline RankedCards           s_Cards;
    static inline std::string           s_Title;
    static inline std::function<void()> s_OnClose;
    static inline bool                  s_AreDuplicates = false;

    Handle<Text>                    m_PackName;
    std::vector<Handle<RankedCard>> m_Cards;
    std::vector<Handle<GameObject>> m_Backs;
    Handle<Text>                    m_PageText;
    Handle<GameObject>              m_PreviousPage;
    Handle<GameObject>              m_NextPage;
    Handle<GameObject>              m_NextButton;
    Handle<Text>                    m_NextLabel;
    Handle<Text>                    m_Reward;
    std::size_t                     m_Page = 0;
};
