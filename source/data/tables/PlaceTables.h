#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchSettings.h"
#include "engine/Math.h"

#include <optional>
#include <string>
#include <vector>

// The probabilities of rain, by its amount.
struct StadiumTemperatureData
{
    StadiumMode mode         = StadiumMode::None;
    float       RainProb_0   = 0;
    float       RainProb_25  = 0;
    float       RainProb_50  = 0;
    float       RainProb_75  = 0;
    float       RainProb_100 = 0;
};

struct MaterialData
{
    StadiumMode mode = StadiumMode::None;
    std::string skyBoxMaterialName;
    std::string rainSkyBoxMaterialName;
};

struct StadiumData
{
    StadiumTags                         stadiumName = StadiumTags::KV_Stadium_Merrowind;
    std::string                         stadiumDescription;
    std::string                         city;   // "MUMBAI": the name that all screens show
    std::optional<Vector2>              place;  // on the earth, in degrees to the east and north. Without it, no globe is shown
    StadiumCategory                     category = StadiumCategory::FREE;
    std::vector<ItemAttributes>         unlockCondition;
    int                                 displayPriority           = 0;  // the lowest comes first
    int                                 stadiumDisplayProbability = 0;
    std::vector<StadiumTemperatureData> temperatureData;
    std::vector<MaterialData>           skyBoxData;
    std::vector<PitchType>              availablePitchType;
    std::string                         pitchDescriptionText;
    bool                                enableForAndroid = false;
    bool                                enableForiOS     = false;
};

struct WeatherImageData
{
    std::string MorningSprite;
    std::string NightSprite;
};

struct StadiumDataHolder
{
    std::vector<StadiumData>      stadiumDatas;
    std::vector<WeatherImageData> weatherImagesData;
};

// The pitch screen's bars, up to 100 long. Below 0 if the pitch helps less than a usual one: then the arrow points down.
struct pitchPercentageUiValue
{
    int swingValue  = 0;
    int spinValue   = 0;
    int bounceValue = 0;
};

// How a pitch changes the ball.
struct PitchStats
{
    PitchType                           pitchType            = PitchType::None;
    float                               SwingPercent         = 0;
    float                               SpinPercent          = 0;
    float                               BounceFactor_Faster  = 0;
    float                               BounceFactor_Spinner = 0;
    std::vector<pitchPercentageUiValue> pitchPercentageUiValues;
};

struct PitchStatsDataHolder
{
    std::vector<PitchStats> pitchStatsList;

    const PitchStats* GetStats(PitchType type) const;
};
