#include "baker/Records.h"
#include "engine/drawing/MaterialFile.h"
#include "engine/files/Pictures.h"
#include "engine/sound/Mixer.h"
#include "ui/widgets/NumberSpritesSO.h"

// For files that the game reads unchanged. Damaged ones are found here, before players get them.
namespace
{
void Copy(Baking& baking)
{
    baking.Write(baking.GetSubject(), baking.Read());
}

void CopyPicture(Baking& baking)
{
    if (!ReadPicture(baking.Read()))
        baking.Fail("this is no sound picture. Save it again as PNG.");
    Copy(baking);
}

// Photographs are JPEG files to keep the repository small; the game only loads PNG files.
void ConvertPhotograph(Baking& baking)
{
    const std::optional<ImageData> picture = ReadPicture(baking.Read());
    if (!picture)
        return baking.Fail("this is no sound picture. Save it again as JPEG.");
    baking.Write(std::filesystem::path(baking.GetSubject()).replace_extension(".png").string(), WritePng(*picture));
}

template <class T>
void CopyRecord(Baking& baking)
{
    ReadRecord<T>(baking);
    Copy(baking);
}

const Recipe s_Pictures({ .files = "*.png", .bake = &CopyPicture });
const Recipe s_Photographs({ .files = "*.jpg", .bake = &ConvertPhotograph });
const Recipe s_FontFiles({ .files = "*.ttf", .bake = &Copy });
const Recipe s_Sounds({ .files = "*.ogg", .bake = &Copy });
const Recipe s_Materials({ .files = "*.material", .bake = &CopyRecord<MaterialFile> });
const Recipe s_Mixer({ .files = "Sounds/Mixer.json", .bake = &CopyRecord<MixerData> });
const Recipe s_NumberSprites({ .files = "UI/ScorePlates.json", .bake = &CopyRecord<NumberSpritesSO> });
const Recipe s_Data({ .files = "*.json", .bake = &CopyRecord<std::any> });
}
