#include "frontend/settings/CameraPanelView.h"

#include "core/defines/ManagerTypes.h"
#include "core/settings/Settings.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"
#include "user/manager/GameManager.h"

REFLECT(Orvel::UI::CameraPanelView)
{
    FIELD(m_BowlingCams);
    FIELD(m_CamChangeText);
}

namespace Orvel::UI
{
void CameraPanelView::OnCreate()
{
    m_BowlingCams.Get()->onChosen.Add(*this, [](int option) {
        Settings::SetBowlingCam(static_cast<BowlingCam>(option));
        GameManager::Instance()->BowlingCamSelected = Settings::GetBowlingCam();
    });
}

void CameraPanelView::OnEnable()
{
    m_BowlingCams.Get()->SetChosen(static_cast<int>(Settings::GetBowlingCam()));
    SetShown(m_CamChangeText, GamePlayController::Instance() != nullptr);
}
}
