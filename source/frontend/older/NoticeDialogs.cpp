#include "frontend/older/NoticeDialogs.h"

#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/OpacityGroup.h"
#include "ui/kv/NotCurrencyPopup.h"
#include "ui/kv/UiScreenManager.h"
#include "ui/notices/ShowToast.h"

namespace
{
void RefuseBackKey(int button)
{
    if (button == kv::UiDialog::BTN_BACK)
        ShowToast::ShowToastOnUiThread("Back key functionality is not available here");
}

void ShowFadingDialog(const std::string& name)
{
    constexpr float FadeSeconds = 2;

    kv::UiDialog* dialog = kv::UiScreenManager::Instance().ShowPopup(name, &RefuseBackKey, false);
    if (!dialog)
        return;
    Tweens::Get().Start({ dialog->GetGameObject().GetOrAdd<OpacityGroup>(),
                          &OpacityGroup::GetAlpha,
                          &OpacityGroup::SetAlpha,
                          0,
                          FadeSeconds,
                          { .ease = Ease::InExpo, .onEnd = [dialog] { dialog->Hide(); } } });
}
}

void NoticeDialogs::OnSettingHelp()
{
    kv::UiScreenManager::Instance().ShowPopup("PfHelpPopup", {}, true);
}

void NoticeDialogs::ShowCongratulations()
{
    kv::UiScreenManager::Instance().ShowPopup("CongratulationPopup", {}, true);
}

void NoticeDialogs::BuyEnergyWithGems()
{
    if (const kv::UiDialog* dialog = kv::UiScreenManager::Instance().ShowPopup("PfNotCurrencyPopup", {}, true))
        dialog->GetComponent<NotCurrencyPopup>()->SetIcon(
            { .title = "KEY_NOGEMS_POPUP_TITLE", .text = "KEY_NOGEMS_POPUP_INFO", .firstButton = "KEY_OK", .icon = "gem" });
}

void NoticeDialogs::ShowNoInternetPopup()
{
    ShowFadingDialog("PfNotInternetPopup");
}

void NoticeDialogs::ShowNoAdsPopupiOS()
{
    ShowFadingDialog("PfNotAdsPopupiOS");
}
