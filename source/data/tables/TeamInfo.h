/*
 * Holds the rows for teams and stadiums as plain values, with small getters that turn the raw
 * table values into what callers need. Flags are kept as whole numbers and compared with 1 when
 * asked. Most colours go through ToColor at each call, so a changed vector shows at the next read.
 * The last few members of a team are filled by other code than the table reader.
 */
#pragma once

#include "core/defines/MatchDefines.h"
#include "engine/Math.h"

#include <string>
#include <vector>

// A row of the teams table. Colours are red, green and blue from 0 to 255.
struct TeamInfo
{
    int               m_TeamID = 0;
    std::string       m_ArmHex;
    std::string       m_DisplayName;
    std::string       m_Abbreviation;
    std::string       m_crowdColorStr;
    int               m_RatingBat   = 0;
    int               m_RatingBowl  = 0;
    int               m_RatingField = 0;
    std::string       m_SquadFileName;
    std::string       m_JerseyFileName;
    std::string       m_LogoFileName;
    std::string       m_Sign;  // the icon on its crest
    Defines::TeamType m_TeamType       = Defines::TeamType::International;
    int               testEligible     = 0;  // 1: plays Test matches
    int               _WCEventEligible = 0;
    std::string       m_JerseyColorStr;
    std::string       m_JerseyColorStrNight;
    float             m_JerseyMetelic = 0;
    // A colour that is never set is black, and opaque, because ToColor sets alpha to 1.
    Vector3           m_JerseyRGB{ 0 };
    Vector3           m_JerseyTextRGB{ 0 };
    Vector3           m_JerseyTextRGB_Test{ 0 };
    Vector3           m_JerseyStripRGB{ 0 };
    Vector3           m_TabColor{ 0 };
    // This colour and the next have no getter, so whoever needs them as a Color must scale them
    // from 0–255 to 0–1.
    Vector3           m_TextonTeamColor{ 0 };
    Vector3           m_TextonWhiteStrap{ 0 };
    int               m_MainText  = 0;
    int               m_StripText = 0;
    std::string       m_anthemFile;
    float             m_anthemDuration = 0;
    std::string       m_KeeperPadFileName;
    std::string       m_CheerleaderTexture;
    std::string       m_AssetBundleName;

    // Not in the table
    std::string      UserID_2pVs2P;
    std::vector<int> legendaryPlayersList;
    std::string      legendaryJerseyID;
    std::string      batMaterial;  // for ranked teams; empty: the material of the kit bag

    // Exactly 1 means yes: 0, 2 or -1 all mean no.
    bool  isTestEligible() const { return testEligible == 1; }
    bool  IsWCEventEligible() const { return _WCEventEligible == 1; }
    Color GetTeamColor() const { return ToColor(m_JerseyRGB); }
    Color JerseyTextRGB() const { return ToColor(m_JerseyTextRGB); }
    Color JerseyTextRGB_Test() const { return ToColor(m_JerseyTextRGB_Test); }
    Color JerseyStripRGB() const { return ToColor(m_JerseyStripRGB); }
    Color TabRGBColor() const { return ToColor(m_TabColor); }

private:
    // Scales to the range from 0 to 1: (255, 51, 0) becomes (1, 0.2, 0) with alpha 1. Nothing is
    // clamped, so 510 would give 2.
    static Color ToColor(Vector3 rgb) { return { rgb.x / 255, rgb.y / 255, rgb.z / 255, 1 }; }
};

struct StadiumAvailability
{
    int         id = 0;
    std::string stadiumName;
    int         isAvailable = 0;  // 1: can be chosen online
    int         isDlc       = 0;  // 1: is downloaded when needed
};
