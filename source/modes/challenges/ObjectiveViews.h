#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

#include <vector>

class Icon;
class Text;

// A row of the list during play: what is still to be done, or the reached objective with a tick.
class HUDObjectivesItem : public Component
{
    REFLECTED(HUDObjectivesItem);

public:
    void Set(const std::string& words, bool isAchieved);

private:
    Handle<Text>       m_Description;
    Handle<GameObject> m_UntickIcon;
    Handle<GameObject> m_TickIcon;
};

// The objectives during play. A button opens the list, and a touch closes it. Hidden in all other matches.
class UIObjectivesListView : public Component, public PressListener
{
    REFLECTED(UIObjectivesListView);

public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent&) override {}

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Toggle();
    void ShowList(bool isShown);
    void MakeRoom();
    void Fill();
    void HighlightButton();

    Handle<GameObject>                     m_Button;
    Handle<GameObject>                     m_List;
    std::vector<Handle<HUDObjectivesItem>> m_Items;
    float                                  m_HighlightSeconds = 5;  // of the button
};

// One group of objectives on the pause screen
class PauseObjectiveProgressCard : public Component
{
    REFLECTED(PauseObjectiveProgressCard);

private:
    friend class UIChallengePauseView;

    Handle<Text>              m_Heading;
    std::vector<Handle<Text>> m_Titles;
    std::vector<Handle<Text>> m_Values;
};

// On the pause screen: shows the objectives in place of the score cards, and the price of a restart.
class UIChallengePauseView : public Component
{
    REFLECTED(UIChallengePauseView);

protected:
    void OnEnable() override;

private:
    std::vector<Handle<PauseObjectiveProgressCard>> m_Cards;
    Handle<GameObject>                              m_Panel;
    Handle<Icon>                                    m_RestartIcon;  // shows a video or energy
};
