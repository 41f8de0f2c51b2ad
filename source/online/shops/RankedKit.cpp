#include "online/shops/RankedKit.h"

#include "core/util/Texts.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "data/tables/PlayerDetails.h"
#include "data/tables/TeamInfo.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/text/Utf8.h"
#include "match/cast/PlayerLook.h"
#include "match/cast/ShirtName.h"
#include "online/ranked/ShopTables.h"
#include "ui/ModelPicture.h"

#include <fmt/format.h>

TeamInfo MakeRankedTeam(const std::string& name, int jersey)
{
    constexpr int LettersOfShortName = 3;
    constexpr int UsualJersey        = 3;  // for an unknown one

    TeamInfo team;
    team.m_TeamType     = Defines::TeamType::RANKED;
    team.m_DisplayName  = Utf8::ToUpper(name);
    team.m_Abbreviation = name.empty() ? "NA" : Extensions::Abbreviate(name, LettersOfShortName);

    const auto& jerseys = GameDataReader::Instance().jerseyData;
    if (jerseys.empty())
        return team;
    const auto find  = [&jerseys](int id) { return std::ranges::find(jerseys, id, &JerseyItemData::UID); };
    const auto found = find(jersey) == jerseys.end() ? find(UsualJersey) : find(jersey);

    const JerseyItemData& worn = found == jerseys.end() ? jerseys.front() : *found;
    team.m_JerseyFileName      = fmt::format("Uniform_MP_{}", worn.UID);
    team.m_ArmHex              = worn.ArmHex;
    team.m_JerseyColorStr      = worn.JerseyColorStr;
    team.m_JerseyColorStrNight = worn.JerseyColorStrNight;
    team.m_JerseyMetelic       = worn.Jersey_Metelic;
    team.m_JerseyRGB           = worn.Jersey_RGB;
    team.m_JerseyTextRGB       = worn.Jersey_No_RGB;
    team.m_JerseyTextRGB_Test  = worn.Jersey_No_RGB;
    team.m_JerseyStripRGB      = worn.StripBG;
    team.m_TabColor            = worn.Playing11Strip2;
    team.m_TextonTeamColor     = worn.TextonTeamColor;
    team.m_TextonWhiteStrap    = worn.TextonWhiteStrap;
    team.m_MainText            = worn.MainText;
    team.m_StripText           = worn.StripText;
    return team;
}

std::string GetRankedBat(int sticker)
{
    const auto& stickers = ShopTables::Get().batStickers;
    return std::ranges::count(stickers, sticker, &ShopItemData::UID) > 0 ? fmt::format("RankedBat{}", sticker) : "BatA";
}

void DressWearer(GameObject& model, int jersey, int face)
{
    PlayerDetails anybody;
    anybody.FaceMap  = face;
    anybody.HairType = 1;
    Dress(model, anybody, TeamLook::MakeOwn(MakeRankedTeam("", jersey), false));
    if (ShirtName* shirt = model.GetBelow<ShirtName>(true))
        shirt->WriteSample();
}

void SetJersey(ModelPicture& picture, int jersey)
{
    picture.SetModels("UI/Pictures/JerseyShot",
                      [jersey](GameObject& studio) { DressWearer(*studio.FindPath("Wearer"), jersey); });
}
