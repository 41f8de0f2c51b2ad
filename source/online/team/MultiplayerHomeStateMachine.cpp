#include "online/team/MultiplayerHomeStateMachine.h"

#include "core/defines/SceneDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "user/manager/GameManager.h"

REFLECT(MultiplayerHomeStateMachine)
{
    Base<Orvel::UI::StateMachine>();
}

void MultiplayerHomeStateMachine::OnStart()
{
    // Only a scene that was started by itself lacks its tables.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    InitializeStateMachine();
    SwitchState<MultiplayerMainMenuView>();
}

void MultiplayerHomeStateMachine::OnExitStateMachine()
{
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}
