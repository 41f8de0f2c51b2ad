#pragma once

// Dialogs of the older dialog system, ui/kv.
namespace NoticeDialogs
{
void OnSettingHelp();
void ShowCongratulations();
void BuyEnergyWithGems();  // when the player has too few gems
void ShowNoEnergy();
void ShowLogin();  // the main menu opens a second later
void ShowPlayerProfile();

// These disappear automatically. Meanwhile the back key does nothing.
void ShowNoInternetPopup();
void ShowNoAdsPopupiOS();
}
