#include "online/team/MultiplayerHomeStateMachine.h"

#include "core/defines/SceneDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "user/manager/GameManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

REFLECT(MultiplayerHomeStateMachine)
{
    Base<Orvel::UI::StateMachine>();
    FIELD(m_GuidesNewPlayers);
}

void MultiplayerHomeStateMachine::OnStart()
{
    // The tables are missing only if this scene was started directly.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    if (FTUEState& step = GameManager::Instance()->GetUserProfile().multiplayerFTUEState;
        m_GuidesNewPlayers && step == FTUEState::None)
        step = FTUEState::Multiplayer_WelcomeScreen;
    InitializeStateMachine();
    SwitchState<MultiplayerMainMenuView>();
}

void MultiplayerHomeStateMachine::OnExitStateMachine()
{
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}
