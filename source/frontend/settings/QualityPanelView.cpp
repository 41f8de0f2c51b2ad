#include "frontend/settings/QualityPanelView.h"

#include "core/settings/Settings.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/ChoiceRow.h"
#include "user/manager/ActiveQuality.h"
#include "user/manager/GameManager.h"

REFLECT(Orvel::UI::QualityPanelView)
{
    FIELD(m_Levels);
    METHOD(ResetQualityToDefault);
}

namespace Orvel::UI
{
void QualityPanelView::OnCreate()
{
    m_Levels.Get()->onChosen.Add(this, &QualityPanelView::OnClickButton);
}

void QualityPanelView::ShowLevel()
{
    m_Levels.Get()->SetChosen(static_cast<int>(GetQualityLevel()));
}

void QualityPanelView::OnClickButton(int option)
{
    const auto level = static_cast<QualityLevel>(option);
    if (level <= GetRecommendedQualityLevel())
        return SetQuality(level);

    ShowLevel();  // still the old level, until the player confirms
    PopupBuilder::Reset()
        .SetTitle("RECOMMENDED SETTINGS")
        .SetDescription(
            "YOUR DEVICE MAY NOT SUPPORT THIS QUALITY SETTING. UNSUPPORTED QUALITY SETTING MAY CAUSE CERTAIN ISSUES "
            "LIKE LOW FRAME RATE AND COULD MAKE THE GAME UNSTABLE. DO YOU WISH TO CONTINUE?")
        .SetButton("YES", WhileAlive(*this, [this, level] { SetQuality(level); }))
        .SetButton("NO")
        .Show();
}

void QualityPanelView::SetQuality(QualityLevel level)
{
    Settings::SetChosenQuality(level);
    ShowLevel();
    if (!GamePlayController::Instance())
        return ApplyQualityLevel(*GameManager::Instance());

    // The match keeps the textures and the ground it has loaded. The next one needs no restart of the game.
    PopupBuilder::Reset()
        .SetTitle("QUALITY")
        .SetDescription("THE QUALITY SETTINGS HAVE BEEN CHANGED. THE NEXT MATCH IS DRAWN WITH THEM.")
        .SetButton("OK")
        .Show();
}
}
