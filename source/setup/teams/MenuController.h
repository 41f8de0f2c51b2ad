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

    // Loads the set-up scene, which then opens on the user's eleven.
    static void OpenFixture(FixtureSetup fixture);

    // Null for a match against the computer, and outside the set-up scene.
    static SharedSetup* GetShared() { return Instance() ? Instance()->m_Shared : nullptr; }

    MatchDraft& GetDraft() { return m_Draft; }
    ElevenRules GetRules(bool isUser) const;

    void BeginDraft(int userTeam, int opponentTeam);  // with their default elevens
    void PickDefault(Lineup& lineup) const;

    // False, with a popup about the broken rule, if one of the elevens is invalid.
    [[nodiscard]] bool ConfirmElevens() const;

    void StartMatch();  // after paying: passes the draft to GameManager, saves, and loads the match

protected:
    void OnCreate() override { s_Instance = this; }
    void OnStart() override;
    void OnDestroyStateMachine() override;

private:
    static inline Handle<MenuController> s_Instance;
    static inline FixtureSetup           s_Fixture;

    MatchDraft   m_Draft;
    SharedSetup* m_Shared = nullptr;  // a component of the same object
};
