#pragma once

#include "core/defines/AdPlacement.h"

#include <optional>
#include <string>

class GamePlayController;
struct MatchTerms;

// When a batsman of the user is out, the player may have the ball bowled again, a few times a match. The popup is a step of
// Stage::Revive: it shows GetReviveOffer, has the player pay, and resumes. Then comes Revive.
struct ReviveOffer
{
    int         done  = 0;  // revives before this one
    int         slots = 0;
    int         gems  = 0;  // the price
    AdPlacement placement{};
};

// The player's answer, for analytics.
struct ReviveReport
{
    ReviveOffer offer;
    std::string result;  // "reviveByAd", "reviveByGems" or "reviveCancel"
    bool        isRevived = false;
    std::string lastShot;  // of the last shot: "PERFECT|Cover drive|12" is its timing, name and number
    std::string dismissal;
};

// None if the mode has no revives, if they are used up, or if the batsman isn't the user's.
std::optional<ReviveOffer> GetReviveOffer(const GamePlayController& play);

// Counts it and cancels the ball, once it is paid.
void Revive(GamePlayController& play);

// The rules of quick matches, Tests and super overs. Other modes override MatchMode's.
std::optional<ReviveOffer> GetUsualReviveOffer(const MatchTerms& terms);
void                       CountUsualRevive();
