/*
 * Ties the column names of two tables, teams and stadiums, to the members of their row types, so
 * that rows can be filled by name. The strings belong to the data and the members to the code: a
 * member bound with Field can be renamed freely, while a changed string no longer matches its
 * column.
 */
#include "data/tables/TeamInfo.h"

#include "engine/reflection/Reflect.h"

REFLECT(TeamInfo)
{
    Field("Index", &TeamInfo::m_TeamID);
    Field("Armsleeve_Hex", &TeamInfo::m_ArmHex);
    Field("TeamName", &TeamInfo::m_DisplayName);
    Field("Abv", &TeamInfo::m_Abbreviation);
    Field("CrowdColor", &TeamInfo::m_crowdColorStr);
    Field("Rating_Bat", &TeamInfo::m_RatingBat);
    Field("Rating_Bowl", &TeamInfo::m_RatingBowl);
    Field("Rating_Field", &TeamInfo::m_RatingField);
    Field("FileName", &TeamInfo::m_SquadFileName);
    Field("Jersey", &TeamInfo::m_JerseyFileName);
    Field("Logo", &TeamInfo::m_LogoFileName);
    Field("Sign", &TeamInfo::m_Sign);
    Field("Type", &TeamInfo::m_TeamType);
    Field("TestEligible", &TeamInfo::testEligible);
    Field("WCEventEligible", &TeamInfo::_WCEventEligible);
    Field("Jersey_RGB_Hex", &TeamInfo::m_JerseyColorStr);
    Field("Jersey_RGB_Hex_Night", &TeamInfo::m_JerseyColorStrNight);
    Field("Jersey_Metelic", &TeamInfo::m_JerseyMetelic);
    // The same jersey has separate columns for its colour as text (Jersey_RGB_Hex) and as numbers.
    // Neither is derived from the other here, so a new colour has to be entered in both.
    Field("Jersey_RGB", &TeamInfo::m_JerseyRGB);
    Field("Jersey_No_RGB", &TeamInfo::m_JerseyTextRGB);
    Field("Jersey_No_RGB_Test", &TeamInfo::m_JerseyTextRGB_Test);
    Field("StripBG", &TeamInfo::m_JerseyStripRGB);
    Field("Playing11Strip2", &TeamInfo::m_TabColor);
    Field("TextonTeamColor", &TeamInfo::m_TextonTeamColor);
    Field("TextonWhiteStrap", &TeamInfo::m_TextonWhiteStrap);
    Field("MainText", &TeamInfo::m_MainText);
    Field("StripText", &TeamInfo::m_StripText);
    Field("AnthemFileName", &TeamInfo::m_anthemFile);
    Field("AnthemDuration", &TeamInfo::m_anthemDuration);
    Field("Pad", &TeamInfo::m_KeeperPadFileName);
    Field("Cheerleader", &TeamInfo::m_CheerleaderTexture);
    Field("Asset", &TeamInfo::m_AssetBundleName);
}

REFLECT(StadiumAvailability)
{
    Field("Stadium_id", &StadiumAvailability::id);
    Field("Stadium_Name", &StadiumAvailability::stadiumName);
    Field("isAvailableForMultiplayer", &StadiumAvailability::isAvailable);
    // FIELD takes the column name from the member itself, so renaming this member also renames the
    // column.
    FIELD(isDlc);
}
