/*
 * Fetches the backend's data files and its time, and keeps what is needed of both in GameData. The
 * order of calls matters: the master configuration names the version file, RequestVersionFile
 * stores its rows in versionFile, and RequestFile and ReadLocalFile refuse as long as that list is
 * empty. RequestFile compares a row with the copy on the device and downloads only if the copy is
 * missing or older. The server's time is held as an offset to the time since boot, so it runs on
 * between two calls of SynchroniseServerTime.
 */
#include "online/kit/GameData.h"

#include "core/logging/FileUtils.h"
#include "core/logging/VyreLog.h"
#include "core/util/Dates.h"
#include "engine/Words.h"
#include "engine/files/Files.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "online/kit/VyreXManager.h"

REFLECT(VyreX::GameData::File)
{
    FIELD(id);
    FIELD(fileNameWithExtention);
    FIELD(sunDirectory);
    FIELD(version);
    FIELD(Data);
}
REFLECT(VyreX::GameData)
{}

namespace VyreX
{
namespace
{

struct VersionFile
{
    std::vector<GameData::File> files;
};

struct ServerTime
{
    struct Data
    {
        std::int64_t timestamp = 0;
        std::string  time_str;
    };

    Data data;
};

std::int64_t GetDeviceTicks()
{
    return static_cast<std::int64_t>(Clock::ReadSecondsSinceBoot() * TicksInASecond);
}

// Gives the first row with this name, or null. The pointer leads into versionFile, so it must not
// be kept beyond the next version file, which replaces the list.
const GameData::File* FindFile(const std::string& name)
{
    const std::vector<GameData::File>& files = GameData::Instance().versionFile;
    const auto                         found = std::ranges::find(files, name, &GameData::File::fileNameWithExtention);
    return found == files.end() ? nullptr : &*found;
}

// The names in the version file come from outside, and must not lead out of the folder.
std::optional<std::filesystem::path> GetLocalPath(const GameData::File& file)
{
    const std::string group = GameData::Instance().balancingFileGroup;
    // An empty sunDirectory is accepted and puts the file directly into the group's folder.
    // Without a path, ReadKept finds nothing and Keep writes nothing.
    if (!GetIsBareName(file.fileNameWithExtention) || (!file.sunDirectory.empty() && !GetIsBareName(file.sunDirectory)))
        return std::nullopt;
    return FileUtils::GetPersistentPath() / "BackendFiles" / group / file.sunDirectory / file.fileNameWithExtention;
}

// Has no value if the names are refused, the file can't be read or ReadJson reports a problem.
// RequestFile then downloads the file, while ReadLocalFile refuses.
std::optional<GameData::File> ReadKept(const GameData::File& listed)
{
    const std::optional<std::filesystem::path> path = GetLocalPath(listed);
    const std::optional<std::string>           text = path ? ReadTextFile(*path) : std::nullopt;
    GameData::File                             kept;
    return text && ReadJson(*text, kept).empty() ? std::optional(std::move(kept)) : std::nullopt;
}

// Stores the content together with its row, so that the version lies beside it for the comparison
// in RequestFile. Line breaks are removed, so a later answer from the device can differ in them
// from the downloaded one.
void Keep(GameData::File listed, std::string content)
{
    std::erase_if(content, [](char letter) { return letter == '\n' || letter == '\r'; });
    listed.Data = Trim(content);
    if (const auto path = GetLocalPath(listed))
        static_cast<void>(WriteFile(*path, WriteJson(listed)));  // a failure is logged, and the next request downloads it again
}

// Puts one slash between the parts where the text so far doesn't end with one, and skips empty
// parts: { "root/", "", "list.json" } becomes "root/list.json".
std::string JoinAddress(std::initializer_list<std::string> parts)
{
    std::string address;
    for (const std::string& part : parts)
        if (!part.empty())
            address += (address.empty() || address.ends_with('/') ? "" : "/") + part;
    return address;
}
}
}

REFLECT(VyreX::VersionFile)
{
    FIELD(files);
}
REFLECT(VyreX::ServerTime::Data)
{
    FIELD(timestamp);
    FIELD(time_str);
}
REFLECT(VyreX::ServerTime)
{
    FIELD(data);
}

namespace VyreX
{
std::string GameData::GetGameSpecificData() const
{
    const bool isThere = masterConfigData && masterConfigData->game_data.has_value();
    return isThere ? WriteJson(masterConfigData->game_data) : WriteJson(std::string());
}

std::int64_t GameData::GetServerTime() const
{
    return m_ServerTime + GetDeviceTicks();
}

void GameData::SetServerTime(const std::string& time)
{
    const std::optional<std::int64_t> ticks = Utility::StringToDateTime(time);
    if (!ticks)
        VyreLog::Log("Server Time Is Not Set");
    // Subtracting the ticks since boot gives the moment of the start: with a server time of 1000
    // at 400 ticks, 600 is stored, and at 450 ticks GetServerTime returns 1050. If the text can't
    // be read, the device's UTC clock takes the server's place.
    m_ServerTime = ticks.value_or(Clock::Get().GetUtcTicks()) - GetDeviceTicks();
}

void RequestVersionFile(const std::string& subDirectory, Callback onAnswer)
{
    const std::optional<MasterConfigData>& config = GameData::Instance().masterConfigData;
    if (!config || !config->server_environment)
        return Answer(onAnswer, Response::MakeRefusal("No Master Config Data found"));
    const std::string name = config->server_environment->build_space_modifier.VersionFileNameWithExtention;
    if (name.empty())
        return Answer(onAnswer, Response::MakeRefusal("Please Check Version FileName in master config"));
    VyreXManager&     kit     = VyreXManager::Instance();
    const std::string address = JoinAddress({ kit.setting.gameFilesRoot, subDirectory, name });
    VyreLog::Log("VersionFileRequest URL " + address);
    kit.GetPublic(address, [onAnswer = std::move(onAnswer)](const Response& response) {
        // A failed reply leaves the former list in place, so files can still be requested with it.
        if (response.GetIsSuccess())
            GameData::Instance().versionFile = response.Read<VersionFile>().files;
        Answer(onAnswer, response);
    });
}

void RequestFile(const std::string& fileName, Callback onAnswer)
{
    if (fileName.empty())
        return Answer(onAnswer, Response::MakeRefusal("Please Check FileName"));
    if (GameData::Instance().versionFile.empty())
        return Answer(onAnswer, Response::MakeRefusal("No Master Version File Found"));
    const GameData::File* listed = FindFile(fileName);
    if (!listed)
        return Answer(onAnswer, Response::MakeRefusal("No Such File Found"));
    const auto kept = ReadKept(*listed);
    VyreLog::Log("local fileResponse json " + (kept ? kept->Data : "(none)"));
    // The kept version is that of the row at the time of the download. With 3 on the device, a
    // listed 3 is answered from there and a listed 4 is downloaded.
    if (kept && kept->version >= listed->version)
    {
        VyreLog::Log("Return From Cache " + fileName);
        return Answer(onAnswer, Response::MakeSuccess(kept->Data));
    }

    VyreXManager&     kit = VyreXManager::Instance();
    const std::string address =
        JoinAddress({ kit.setting.gameFilesRoot, GameData::Instance().balancingFileGroup, listed->sunDirectory, fileName });
    VyreLog::Log("File Request URL " + address);
    // The row is copied into the callback, because a new version file may replace the list before
    // the reply arrives.
    kit.GetPublic(address, [file = *listed, onAnswer = std::move(onAnswer)](const Response& response) {
        if (response.GetIsSuccess())
            Keep(file, response.JsonData);
        Answer(onAnswer, response);
    });
}

// Answers at once and doesn't compare versions, so the content may be older than the listed one.
Response ReadLocalFile(const std::string& fileName)
{
    if (GameData::Instance().versionFile.empty())
        return Response::MakeRefusal("No Master Version File Found");
    const GameData::File* listed = FindFile(fileName);
    if (!listed)
        return Response::MakeRefusal("No Such File Found in Version File");
    std::optional<GameData::File> kept = ReadKept(*listed);
    return kept ? Response::MakeSuccess(std::move(kept->Data)) : Response::MakeRefusal("No File Found in Local");
}

void SynchroniseServerTime(Callback onAnswer)
{
    VyreXManager& kit = VyreXManager::Instance();
    kit.GetPublic(kit.setting.GetServerTimeUrl(), [onAnswer = std::move(onAnswer)](const Response& response) {
        if (response.GetIsSuccess())
        {
            VyreLog::Log("ServerTime " + response.JsonData);
            // Only time_str sets the clock; timestamp isn't used. After a failed reply the former
            // offset stays.
            GameData::Instance().SetServerTime(response.Read<ServerTime>().data.time_str);
        }
        Answer(onAnswer, response);
    });
}
}
