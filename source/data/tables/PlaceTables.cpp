/*
 * Tells the reflection system which members make up the rows for stadiums and pitches, and finds
 * the row of one pitch type. StadiumDataHolder and PitchStatsDataHolder are the outermost types:
 * their lists lead down to the other rows.
 */
#include "data/tables/PlaceTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(StadiumTemperatureData)
{
    FIELD(mode);
    FIELD(RainProb_0);
    FIELD(RainProb_25);
    FIELD(RainProb_50);
    FIELD(RainProb_75);
    FIELD(RainProb_100);
}

REFLECT(MaterialData)
{
    FIELD(mode);
    FIELD(skyBoxMaterialName);
    FIELD(rainSkyBoxMaterialName);
}

REFLECT(StadiumData)
{
    FIELD(stadiumName);
    FIELD(stadiumDescription);
    FIELD(city);
    FIELD(place);
    FIELD(category);
    FIELD(unlockCondition);
    FIELD(displayPriority);
    FIELD(stadiumDisplayProbability);
    FIELD(temperatureData);
    FIELD(skyBoxData);
    FIELD(availablePitchType);
    FIELD(pitchDescriptionText);
    FIELD(enableForAndroid);
    FIELD(enableForiOS);
}

REFLECT(WeatherImageData)
{
    FIELD(MorningSprite);
    FIELD(NightSprite);
}

REFLECT(StadiumDataHolder)
{
    FIELD(stadiumDatas);
    FIELD(weatherImagesData);
}

REFLECT(pitchPercentageUiValue)
{
    FIELD(swingValue);
    FIELD(spinValue);
    FIELD(bounceValue);
}

REFLECT(PitchStats)
{
    FIELD(pitchType);
    FIELD(SwingPercent);
    FIELD(SpinPercent);
    FIELD(BounceFactor_Faster);
    FIELD(BounceFactor_Spinner);
    FIELD(pitchPercentageUiValues);
}

REFLECT(PitchStatsDataHolder)
{
    FIELD(pitchStatsList);
}

// Searches from the front, so the first of two rows with the same type wins. The result points
// into pitchStatsList, so it must not be used after that list is changed or destroyed. A type
// without a row gives null.
const PitchStats* PitchStatsDataHolder::GetStats(PitchType type) const
{
    const auto found = std::ranges::find(pitchStatsList, type, &PitchStats::pitchType);
    return found != pitchStatsList.end() ? &*found : nullptr;
}
