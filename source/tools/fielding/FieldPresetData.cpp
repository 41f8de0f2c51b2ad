#include "tools/fielding/FieldPresetData.h"

#include "engine/Random.h"
#include "engine/Words.h"
#include "engine/reflection/Reflect.h"

#include <algorithm>

REFLECT_ENUM(FieldPreset::BowlerType, OFFSPIN, LEFGSPIN, FAST, MEDIUM, POWERPLAY, FTUE, NONE)
REFLECT_ENUM(FieldPreset::PresetType, NORMAL, ATTACK, DEFEND)
REFLECT_ENUM(FieldPreset::Hand, LEFT, RIGHT)
REFLECT(FieldPreset)
{
    FIELD(_Name);
    FIELD(_BowlerType);
    FIELD(_PresetType);
    FIELD(_BatsmanHand);
    FIELD(_Values);
}

std::optional<NinePositions> ReadPositions(const std::string& values)
{
    std::vector<float> numbers;
    for (std::size_t at = 0; at <= values.size();)
    {
        const std::size_t          end    = std::min(values.find(',', at), values.size());
        const std::optional<float> number = ReadNumber<float>(std::string_view(values).substr(at, end - at));
        if (!number)
            return std::nullopt;
        numbers.push_back(*number);
        at = end + 1;
    }
    NinePositions places;
    if (numbers.size() < 2 * places.size())
        return std::nullopt;
    for (std::size_t i = 0; i < places.size(); ++i)
        places[i] = { numbers[2 * i], 0, numbers[2 * i + 1] };
    return places;
}

std::optional<NinePositions> LoadPosition(const std::vector<FieldPreset>& presets, FieldPreset::BowlerType bowler,
                                          FieldPreset::Hand batsman, Random& random)
{
    const auto fits = [=](const FieldPreset& preset) { return preset._BowlerType == bowler && preset._BatsmanHand == batsman; };
    const auto preset = std::ranges::find_if(presets, fits);
    if (preset == presets.end() || preset->_Values.empty())
        return std::nullopt;
    return ReadPositions(preset->_Values[static_cast<std::size_t>(random.Int(0, static_cast<int>(preset->_Values.size())))]);
}
