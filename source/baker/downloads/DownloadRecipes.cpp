/*
 * Packs baked resources into the archives that the game downloads: a set of bundles for a ground,
 * one file for a kit, and the bundles of the challenges. GetDownloadRecipes ties a file pattern to
 * each pack function, which works out its names and paths from the subject or from tables. The
 * functions gather entries through Take or TakePicture, and WriteBundle packs and writes them.
 * Tables are encrypted, so versions and tiers come through ReadTable.
 */
#include "baker/downloads/DownloadRecipes.h"

#include "baker/TableFile.h"
#include "data/content/StadiumFiles.h"
#include "data/tables/ChallengeData.h"
#include "engine/Words.h"
#include "engine/drawing/Halving.h"
#include "engine/files/Archive.h"
#include "engine/files/Pictures.h"
#include "engine/ui/text/Utf8.h"

#include <fmt/format.h>

namespace
{
using Files = std::vector<ArchivedFile>;

// Ends the name of the main bundle and of each tier's bundle, so a change renames them all
// together.
constexpr const char* ChallengesVersion = "1";

void WriteBundle(Baking& baking, const std::string& path, const Files& files)
{
    if (const std::optional<Bytes> archive = PackArchive(files))
        baking.Write(path, *archive);
    else
        baking.Fail(fmt::format("{} can't be packed.", path));
}

ArchivedFile Take(Baking& baking, const std::string& path)
{
    return { path, baking.Read(path) };
}

// Decrypts first, then parses; ReadJson answers with an empty text if all went well. After a
// failure the table is still returned, with whatever was filled in by then.
template <class Table>
Table ReadTable(Baking& baking, const std::string& path)
{
    Table                      table;
    const std::optional<Bytes> text = Crypto::Decrypt(baking.Read(path), ReadTableKey(baking));
    if (!text || !ReadJson(AsText(*text), table).empty())
        baking.Fail(fmt::format("the table {} is damaged. Build the resources again.", path));
    return table;
}

// For devices with less memory. Each halving leaves a quarter of the pixels.
ArchivedFile TakePicture(Baking& baking, const std::string& path, int halvings)
{
    ArchivedFile file = Take(baking, path);
    if (halvings == 0)
        return file;
    // A picture that can't be read keeps its original bytes. Otherwise it becomes a PNG under its
    // old path: 1024 x 512 with two halvings ends as 256 x 128.
    std::optional<ImageData> image = ReadPicture(file.content);
    for (; image && halvings > 0; --halvings)
        image = Halve(*image);
    if (image)
        file.content = WritePng(*image);
    return file;
}

// Some folders of grounds have other capitals in their names.
std::string FindStadium(const std::string& ground)
{
    for (const EnumValue& stadium : Type::Of<StadiumTags>().GetEnumValues())
    {
        const std::string name = StadiumFiles::GetStadiumName(static_cast<StadiumTags>(stadium.value));
        // Compared in capitals, but returned as StadiumFiles spells it, because the download paths
        // are made from that spelling.
        if (Utf8::ToUpper(name) == Utf8::ToUpper("KV_" + ground))
            return name;
    }
    return {};
}

void PackGround(Baking& baking)
{
    // The folder of the matched mesh: Models/Grounds/Oval/Day.mesh gives Oval.
    const std::string ground   = std::filesystem::path(baking.GetSubject()).parent_path().filename();
    const std::string stadium  = FindStadium(ground);
    const auto        versions = ReadTable<StadiumFiles::Versions>(baking, "Data/StadiumDLCVersions.table");
    const auto        write    = [&](const std::string& file, const Files& files) {
        WriteBundle(baking, "Stadium/" + stadium + '/' + StadiumFiles::getVersionedFileName(versions, stadium, file), files);
    };
    // Must stay ahead of the first write, whose path would otherwise lack the stadium.
    if (stadium.empty())
        return baking.Fail(fmt::format("no stadium has the ground {}. Name it like its stadium.", ground));

    const std::string folder = "Grounds/" + ground + '/';
    write("scene", { Take(baking, "Models/" + folder + "Crowd.mesh") });

    Files materials;
    // The underscore keeps out the sky of a ground whose name merely starts the same.
    for (const std::string& pattern : { "Materials/*" + folder + '*', "Materials/*Skybox/" + ground + "_*" })
        for (const std::string& material : baking.Find(pattern))
            materials.push_back(Take(baking, material));
    write("common", materials);

    // A medium device downloads the large set, but uses the scene with the small pictures.
    Files pictures;
    // The list isn't cleared between the rounds: texture.low gets the three small pictures,
    // texture.high gets those and the three large ones.
    for (const auto& [variant, textures] : { std::pair("low", "Textures/Low/"), std::pair("high", "Textures/") })
    {
        for (const char* picture : { "Seats.png", "Crowd.png", "Outfield.png" })
            pictures.push_back(Take(baking, textures + folder + picture));
        write(fmt::format("texture.{}", variant), pictures);
    }

    for (const auto& [variant, halvings] : { std::pair("high", 0), std::pair("medium", 1), std::pair("low", 2) })
    {
        for (const auto& [hour, light] : { std::pair("morning", "Day"), std::pair("night", "Night") })
        {
            Files files{ Take(baking, fmt::format("Models/{}{}.mesh", folder, light)),
                         Take(baking, fmt::format("Models/{}Country{}.mesh", folder, light)) };
            // Pictures in Textures/Low/ are small already and are spared one halving: for high,
            // medium and low they get 0, 0 and 1, the others 0, 1 and 2.
            for (const std::string& sky : baking.Find(fmt::format("Textures/*{}Sky{}*", folder, light)))
                files.push_back(
                    TakePicture(baking, sky, sky.starts_with("Textures/Low/") ? std::max(halvings - 1, 0) : halvings));
            write(fmt::format("lightmap_{}.{}", hour, variant), files);
        }
        // No matches are played at these times yet, but a stadium needs entries for them.
        for (const char* hour : { "afternoon", "evening", "dusk" })
            write(fmt::format("lightmap_{}.{}", hour, variant), { { fmt::format("Grounds/{}/{}", ground, hour), {} } });
    }
}

// Each kit has its own archive. A row of the teams table names it in "Asset".
void PackJersey(Baking& baking)
{
    const std::string kit  = baking.GetName();
    const std::string name = ToSmallLetters(kit);

    Files jerseys;
    // The archives are nested: each variant is packed and encrypted by itself, then both go into
    // one file. The MD5 is taken from the packed bytes before encryption. For a kit called Blue,
    // Jersey/Blue.dat holds blue.high and blue.low.
    for (const auto& [variant, halvings] : { std::pair("high", 0), std::pair("low", 1) })
        if (const std::optional<Bytes> bundle = PackArchive(Files{ TakePicture(baking, baking.GetSubject(), halvings) }))
            jerseys.push_back(
                { fmt::format("{}.{}", name, variant), Crypto::Encrypt(*bundle, ReadTableKey(baking), Crypto::Md5(*bundle)) });
    WriteBundle(baking, "Jersey/" + kit + ".dat", jerseys);
}

void PackChallenges(Baking& baking)
{
    const std::string folder = "ChallengeModeBundles/";
    WriteBundle(baking, folder + "challengemaindata." + ChallengesVersion,
                { Take(baking, "Data/ChallengesData.table"), Take(baking, "Data/TierData.table"),
                  Take(baking, "Data/ChallengePoints.table") });

    const auto challenges = ReadTable<std::vector<ChallengeData>>(baking, "Data/ChallengesData.table");
    for (const TierData& tier : ReadTable<std::vector<TierData>>(baking, "Data/TierData.table"))
    {
        // Both ends of a tier's range count: with 5 to 8, four challenges bring four tables each.
        // A tier without challenges gets no bundle.
        Files matches;
        for (const ChallengeData& challenge : challenges)
            if (challenge.ChallengeNo >= tier.challengeStartNo && challenge.ChallengeNo <= tier.challengeEndNo)
                for (const std::string& file : { challenge.matchSettingsFileName, challenge.battingStatsFileName,
                                                 challenge.bowlingStatsFileName, challenge.inningsDataFileName })
                    matches.push_back(Take(baking, "Data/ChallengeMatchesData/" + file + ".table"));
        if (!matches.empty())
            WriteBundle(baking, fmt::format("{}challengetiers/tier{}.{}", folder, tier.tierNum, ChallengesVersion), matches);
    }
}
}

// A ground is matched by its Day.mesh alone, so its Night.mesh doesn't pack it a second time. The
// recipes are static because the returned list only points to them.
const std::vector<const Recipe*>& GetDownloadRecipes()
{
    // Separate from the other recipes, so that building the game doesn't pack downloads.
    static const Recipe                     grounds({ .files = "Models/Grounds/*/Day.mesh", .bake = &PackGround });
    static const Recipe                     jerseys({ .files = "Textures/Jerseys/*.png", .bake = &PackJersey });
    static const Recipe                     challenges({ .files = "Data/TierData.table", .bake = &PackChallenges });
    static const std::vector<const Recipe*> all{ &grounds, &jerseys, &challenges };
    return all;
}
