#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

struct ItemAttributes;
struct LegendaryCampaignData;

// The player's progress in the legend's campaign. A match without an entry is locked. After that it can first be unlocked for a
// price, then played. The match in progress is saved separately, in the document of its campaign.
struct LegendaryMatchProgression
{
    int  matchId     = 0;
    bool canUnlock   = false;
    bool isUnlocked  = false;
    bool isEntered   = false;  // there is an attempt to resume, or a win
    bool isCompleted = false;  // won, and not begun again since then
    bool isReplay    = false;  // won at least once, so further wins pay less
    bool isNewMatch  = false;  // the current attempt began from the scenario, not from a save

    bool GetIsUnderWay() const { return isEntered && !isCompleted; }

    int noOfUnlockAdWatched = 0;
    int totalNoOfUnlockAd   = 0;

    int  totalRetrys                            = 0;
    int  totalRevivesDone                       = 0;  // in the current attempt
    int  currentDifficultySlotBaseofProgression = 0;
    bool isAdShownAfterOverComplete             = false;
};

struct LegendaryCampaignProgressionData
{
    std::map<int, LegendaryMatchProgression> legendaryMatchProgressions;
    int                                      lastPlayedMatchID   = 0;
    int                                      noOfUnlockAdWatched = 0;
    int                                      totalNoOfUnlockAd   = 0;
    bool                                     isUnlocked          = false;
    bool                                     isCampaignCompleted = false;  // the prize was shown too

    LegendaryMatchProgression*       Find(int matchId);
    const LegendaryMatchProgression* Find(int matchId) const;
};

struct LegendaryUserProgressionData
{
    std::map<int, LegendaryCampaignProgressionData> legendaryCampaignProgressionData;

    // Unlocks the first matches. What a later version adds, campaigns or matches of one, is opened as if it had always been there.
    void Init(const std::vector<LegendaryCampaignData>& campaigns);

    LegendaryCampaignProgressionData*       Find(int campaignId);
    const LegendaryCampaignProgressionData* Find(int campaignId) const;
    LegendaryMatchProgression*              Find(int campaignId, int matchId);
};

// All of this is one document. Save it after each change, because every reader loads it again.
LegendaryUserProgressionData LoadLegendProgress();
bool                         SaveLegendProgress(const LegendaryUserProgressionData& progress);

int  GetCompletedMatchesCount(const LegendaryCampaignProgressionData& progress);
bool GetIsEraOver(const LegendaryCampaignData&            campaign,
                  const LegendaryCampaignProgressionData& progress);  // its last match was won

// The id of the match that a win makes playable, each time it is won, and of one that can now be unlocked for a price; 0: none.
struct OpenedMatches
{
    int playable   = 0;
    int unlockable = 0;
};

// Opens the next matches of a campaign. After a win the next match can be played, and the one after that can be unlocked;
// unlocking a match early only does the latter for the next one.
OpenedMatches OpenNextMatches(const LegendaryCampaignData& campaign, LegendaryCampaignProgressionData& progress, int matchId,
                              bool isWon);

// The match begins from its scenario, not from a save, and must be won again.
void BeginAttempt(LegendaryMatchProgression& match);

// Counts a video that was watched for an unlock. True if it was the last one needed.
bool CountUnlockVideo(int& watched, int needed);

// The match of a campaign that was played last; 0: none.
int  GetRememberedMatch(int campaignId);
void RememberMatch(int campaignId, int matchId);  // 0 forgets it; save the profile afterwards

bool GetIsMatchUnderWay(const LegendaryUserProgressionData& progress, int campaignId);  // there is one to resume
