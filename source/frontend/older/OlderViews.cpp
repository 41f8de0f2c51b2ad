/*
 * Drives a scene for looking at older views: it starts by opening ModePanelView in the main menu's
 * state machine, and its reflected methods then show or hide one view each. Coach and network
 * popup are reached through handles, other overlays through ResuableUIContainer, and parts of the
 * panel by name below the state machine's object. The only state kept between calls is the coach's
 * current topic.
 */
#include "frontend/older/OlderViews.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "frontend/menu/MainMenuStateMachine.h"
#include "frontend/older/FTUEPopUp.h"
#include "frontend/older/NoticeDialogs.h"
#include "frontend/older/OlderOverlays.h"
#include "ui/framework/ResuableUIContainer.h"

#include <map>

REFLECT(OlderViews)
{
    FIELD(m_Coach);
    FIELD(m_NetworkPopup);
    METHOD(ShowNextTopic);
    METHOD(HideCoach);
    METHOD(ShowWelcome);
    METHOD(ShowNetworkPopup);
    METHOD(ShowForAWhile);
    METHOD(ShowDialog);
    METHOD(ShowPart);
    METHOD(HidePart);
}

namespace
{
constexpr float CoachSlideSeconds = 0.4f;
}

void OlderViews::OnStart()
{
    Orvel::UI::MainMenuStateMachine::Instance()->Open("ModePanelView");
}

void OlderViews::ShowNextTopic()
{
    constexpr int NewPlayersTier = 1;

    // Runs through the topics from 1 up to eRankedTeam_HirePlayer and starts again, never giving
    // 0. If the last topic were 5, the values would go 0 (at the start), 1, 2, 3, 4, 5, then 5 % 5
    // + 1 = 1.
    m_Topic = m_Topic % static_cast<int>(Defines::FTUEType::eRankedTeam_HirePlayer) + 1;
    m_Coach.Get()->SetData(static_cast<Defines::FTUEType>(m_Topic), NewPlayersTier);
    m_Coach.Get()->MoveUp(CoachSlideSeconds, 0);
}

void OlderViews::HideCoach()
{
    m_Coach.Get()->MoveDown(CoachSlideSeconds, 0);
}

void OlderViews::ShowWelcome()
{
    ResuableUIContainer::Show<WelcomeView>()->UpdateView([] { ResuableUIContainer::Hide<WelcomeView>(); });
}

void OlderViews::ShowNetworkPopup()
{
    NetworkPopup& popup = *m_NetworkPopup.Get();
    popup.UpdateView("The connection was lost.", [&popup] { popup.Hide(); });
}

void OlderViews::ShowForAWhile(const std::string& overlay)
{
    constexpr float ShownSeconds = 3;
    // The delayed call holds a raw pointer, so it is tied to the life of the overlay, not of this
    // controller. If no overlay comes back, nothing is scheduled.
    if (AbstractResuableUI* shown = ResuableUIContainer::Show(overlay))
        Scheduler::Get().AfterReal(ShownSeconds, WhileAlive(*shown, [shown] { shown->Close(); }));
}

void OlderViews::ShowPart(const std::string& name)
{
    SetPartShown(name, true);
}

void OlderViews::HidePart(const std::string& name)
{
    SetPartShown(name, false);
}

void OlderViews::SetPartShown(const std::string& name, bool isShown)
{
    // A name that isn't found below the state machine changes nothing.
    if (GameObject* part = Orvel::UI::MainMenuStateMachine::Instance()->GetGameObject().FindBelow(name))
        part->SetActive(isShown);
}

void OlderViews::ShowDialog(const std::string& name)
{
    static const std::map<std::string, void (*)()> s_Dialogs{ { "Help", &NoticeDialogs::OnSettingHelp },
                                                              { "Congratulations", &NoticeDialogs::ShowCongratulations },
                                                              { "NoGems", &NoticeDialogs::BuyEnergyWithGems },
                                                              { "NoEnergy", &NoticeDialogs::ShowNoEnergy },
                                                              { "Login", &NoticeDialogs::ShowLogin },
                                                              { "Profile", &NoticeDialogs::ShowPlayerProfile },
                                                              { "NoConnection", &NoticeDialogs::ShowNoInternetPopup },
                                                              { "NoVideo", &NoticeDialogs::ShowNoAdsPopupiOS } };
    // The name must match a key exactly, including case: "Help" works, while "help" makes at()
    // throw std::out_of_range.
    s_Dialogs.at(name)();
}
