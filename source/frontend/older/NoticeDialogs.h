#pragma once

// Ready dialogs of the older dialog layer, ui/kv.
namespace NoticeDialogs
{
void OnSettingHelp();
void ShowCongratulations();
void BuyEnergyWithGems();  // the player has too few gems
void ShowLogin();          // a second after it, the main menu opens
void ShowPlayerProfile();

// These fade away by themselves, and refuse the back key meanwhile.
void ShowNoInternetPopup();
void ShowNoAdsPopupiOS();
}
