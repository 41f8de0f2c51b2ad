#pragma once

#include "core/defines/ScreenDefines.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <vector>

class GameObject;
class Toggle;

// A screen's tabs along the lower edge: the part BottomBar(set) of UI/Bars. It makes the buttons of its set, each named as its
// BottomTextSequence value. All of them lead somewhere, so none says that it is coming soon.
class UiHomeBottomBar : public Component
{
    REFLECTED(UiHomeBottomBar);

public:
    Listeners<Defines::BottomTextSequence> onTabChosen;  // by the player; the shoulder buttons step through them

    void OnBottomClick(Defines::BottomTextSequence tab);  // only marks it as selected
    void EnableDisableButton(Defines::BottomTextSequence tab, bool isShown);

protected:
    void OnEnable() override { MakeTabs(); }
    void OnFrame() override;

private:
    struct Tab
    {
        Defines::BottomTextSequence id;
        Handle<Toggle>              toggle;
    };

    void    MakeTabs();
    Toggle* FindTab(Defines::BottomTextSequence tab);

    Defines::BottombarSet m_Set = Defines::BottombarSet::None;
    Handle<GameObject>    m_SampleTab;
    std::vector<Tab>      m_Tabs;
    bool                  m_IsSetByCode = false;
};
