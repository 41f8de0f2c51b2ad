/*
 * Describes a tournament in two layers: the config says who plays and in what form, and the outer
 * struct adds what it takes to enter and what can be won. Both are plain data without checks of
 * their own.
 */
#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/TournamentType.h"

#include <string>
#include <vector>

struct TournamentConfig
{
    TournamentType   ID = TournamentType::NONE;
    std::string      name;
    TournamentFormat format    = TournamentFormat::League;
    KnockoutType     knockType = KnockoutType::Eliminator;
    std::vector<int> teams;  // by seeding
    // Stored apart from the list of teams. Nothing in this struct keeps the two in step, so
    // whoever changes one must look at the other.
    int              noOfTeams                       = 0;
    int              noOfGroups                      = 0;
    int              teamsFromEachGrouptoSuperSeries = 0;
    int              teamsFromEachGrouptoKnockout    = 0;
    int              knockoutMatches                 = 0;
    // This doubles a league: 8 teams play 28 matches without it and 56 with it.
    bool             isHomeAway                      = false;  // each team plays every other one twice
    bool             isInternational                 = false;
    std::string      fixturesFileName;  // empty: the fixtures are drawn

    std::string imageName;
    std::string trophyName;
    std::string trophyInfo;
};

struct TournamentData
{
    TournamentConfig            config;
    std::vector<ItemAttributes> unlockConditions;
    std::vector<ItemAttributes> entryConditions;
    std::vector<ItemAttributes> replayEntryConditions;
    std::vector<ItemAttributes> oneTimeRewardList;
    std::vector<ItemAttributes> replayRewardList;
    bool                        isPremium         = false;
    bool                        isWhatsHot        = false;
    int                         aspirationalValue = 0;
};
