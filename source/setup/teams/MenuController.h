#pragma once

#include "engine/Handle.h"
#include "setup/squads/Lineup.h"
#include "setup/teams/MatchDraft.h"
#include "ui/framework/StateMachine.h"

class SharedSetup;

// The screens of the set-up scene: teams, match settings and both elevens.
class MenuController : public Orvel::UI::StateMachine
{
    REFLECTED(MenuController);

public:
    static MenuController* Instance() { return s_Instance.Get(); }  // none outside the set-up scene

    static void SetFixture(FixtureTerms terms) { s_Fixture = std::move(terms); }

    // None for a match against the computer, and outside the set-up scene.
    static SharedSetup* GetShared() { return Instance() ? Instance()->m_Shared : nullptr; }

    MatchDraft& GetDraft() { return m_Draft; }
    ElevenRules GetRules(bool isUser) const;

    void BeginDraft();  // with the default elevens of the entry's teams
    void PickDefault(Lineup& lineup) const;

    // False, with a popup that names the rule, if one of the elevens may not play.
    [[nodiscard]] bool ConfirmElevens() const;

    // Of an entry that has its settings and is paid for: stores the elevens, saves, and loads the match.
    void LoadGamePlay();

protected:
    void OnCreate() override { s_Instance = this; }
    void OnStart() override;
    void OnDestroyStateMachine() override;

private:
    static inline Handle<MenuController> s_Instance;
    static inline FixtureTerms           s_Fixture;

    MatchDraft   m_Draft;
    SharedSetup* m_Shared = nullptr;  // a component of the same object
};
