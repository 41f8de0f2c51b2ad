#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

struct ItemAttributes;
struct LegendaryCampaignData;

// How far the player has come on the legend's road. A match without an entry is locked; then it can be unlocked for a price, then
// played. The match that is being played is kept apart, in the document of its campaign.
struct LegendaryMatchProgression
{
    int  matchId     = 0;
    bool canUnlock   = false;
    bool isUnlocked  = false;
    bool isEntered   = false;  // there is an attempt to go on with, or a win
    bool isCompleted = false;  // won, and not begun again since
    bool isReplay    = false;  // won at least once: further wins pay less
    bool isNewMatch  = false;  // the current attempt began from the scenario, not from a save

    int noOfUnlockAdWatched = 0;
    int totalNoOfUnlockAd   = 0;

    int          totalRetrys                            = 0;
    int          totalRevivesDone                       = 0;  // in the current attempt
    int          currentDifficultySlotBaseofProgression = 0;
    bool         isAdShownAfterOverComplete             = false;
    std::int64_t firstWonMatchTicks                     = 0;  // when the match began that brought the first win
};

struct LegendaryCampaignProgressionData
{
    std::map<int, LegendaryMatchProgression> legendaryMatchProgressions;
    int                                      lastPlayedMatchID   = 0;
    int                                      noOfUnlockAdWatched = 0;
    int                                      totalNoOfUnlockAd   = 0;
    bool                                     isUnlocked          = false;
    bool                                     isCampaignCompleted = false;  // and the prize for it was shown

    LegendaryMatchProgression*       Find(int matchId);
    const LegendaryMatchProgression* Find(int matchId) const;
};

struct LegendaryUserProgressionData
{
    std::map<int, LegendaryCampaignProgressionData> legendaryCampaignProgressionData;

    // Opens what everybody starts with. Campaigns that a later version has brought join the others.
    void Init(const std::vector<LegendaryCampaignData>& campaigns);

    LegendaryCampaignProgressionData*       Find(int campaignId);
    const LegendaryCampaignProgressionData* Find(int campaignId) const;
    LegendaryMatchProgression*              Find(int campaignId, int matchId);
};

// The one document of all that. Whoever changes it saves it at once, so every reader loads the latest.
LegendaryUserProgressionData LoadLegendProgress();
bool                         SaveLegendProgress(const LegendaryUserProgressionData& progress);

int  GetCompletedMatchesCount(const LegendaryCampaignProgressionData& progress);
bool GetIsEraOver(const LegendaryCampaignData&            campaign,
                  const LegendaryCampaignProgressionData& progress);  // its last match was won

// The matches that have become playable or can now be unlocked for a price, by their ids; 0: none.
struct OpenedMatches
{
    int playable   = 0;
    int unlockable = 0;
};

// The way on from a match. Winning it opens the next one to be played and the one after that to be unlocked; a match that was
// unlocked early only does the latter for the next.
OpenedMatches OpenNextMatches(const LegendaryCampaignData& campaign, LegendaryCampaignProgressionData& progress, int matchId,
                              bool isWon);

// One more video was watched towards an unlock. True if that was the last one needed.
bool CountUnlockVideo(int& watched, int needed);

// The match of a campaign that the player was at last: 0 if there is none.
int  GetRememberedMatch(int campaignId);
void RememberMatch(int campaignId, int matchId);  // 0 forgets it; the caller saves the profile
