/*
 * Covers scene changes with a progress bar and a tip, then fades out. A showing runs from
 * SetActiveLoadingScreen through SetProgressionOfLoading to ResetLoading. The object is kept and
 * used again, so each showing first resets the opacity, the bar and the state of the back key.
 */
#include "user/loading/UILoadingScreen.h"

#include "engine/device/Machine.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/loading/LoadingBar.h"
#include "user/loading/Tips.h"

REFLECT(UILoadingScreen)
{
    FIELD(_tipText);
    FIELD(slider);
    FIELD(m_FadeSeconds);
}

void UILoadingScreen::OnCreate()
{
    GetGameObject().KeepAcrossScenes();
}

void UILoadingScreen::ShowTip(bool isMultiplayer)
{
    // Each of the two tables is read once and kept; the tip is drawn anew on each call.
    if (!m_TipData.contains(isMultiplayer))
        m_TipData[isMultiplayer] = LoadTips(isMultiplayer);
    SetWords(_tipText, ChooseTip(m_TipData[isMultiplayer]));
}

void UILoadingScreen::SetActiveLoadingScreen(float progress)
{
    if (LoadingBar* bar = slider.Get())
        bar->PlaceAt(progress);
    // A fade from the last showing may still run. It has to stop first, or it would lower the
    // opacity again and switch the object off at its end.
    Tweens::Get().StopGroup(this);
    GetGameObject().GetOrAdd<OpacityGroup>().SetAlpha(1);
    GetGameObject().SetActive(true);
    m_IsNew       = true;
    m_IsBackAsked = false;
}

void UILoadingScreen::SetProgressionOfLoading(float value)
{
    if (LoadingBar* bar = slider.Get())
        bar->SetValue(value);
}

void UILoadingScreen::ResetLoading()
{
    if (LoadingBar* bar = slider.Get())
        bar->PlaceAt(1);
    // The group lets the next showing stop this fade; the object stays active until the opacity
    // reaches 0.
    Tweens::Get().Start({ GetGameObject().GetOrAdd<OpacityGroup>(),
                          &OpacityGroup::GetAlpha,
                          &OpacityGroup::SetAlpha,
                          0,
                          m_FadeSeconds,
                          { .group = this, .onEnd = [this] { GetGameObject().SetActive(false); } } });
}

// Ignores a back key that was pressed on the last screen.
void UILoadingScreen::OnFrame()
{
    // False only in the first frame after a showing, so a press in that frame isn't counted.
    const bool isOld = !std::exchange(m_IsNew, false);
    m_IsBackAsked |= isOld && Input::Get().GetBackWentDown();
    // The toast needs a press seen here and then its release; the exchange clears the press, so it
    // appears once for each.
    if (Input::Get().GetBackWentUp() && std::exchange(m_IsBackAsked, false))
        Machine::Get().ShowToast("GOING TO PREVIOUS SCREEN NOT ALLOWED");
}
