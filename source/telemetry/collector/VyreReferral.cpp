/*
 * Reads the text that an installer left beside the game and reports it to the event pixel as a
 * campaign. SendReferral compares the trimmed text with the last one sent, which it keeps in the
 * preferences, and goes on only if they differ. ParseCampaign then picks the known names out of
 * the text through FindValue.
 */
#include "telemetry/collector/VyreReferral.h"

#include "core/logging/LoggerUtil.h"
#include "engine/Words.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"

namespace
{
constexpr const char*   SentReferralKey = "SentZeduZodirReferral";
constexpr std::uint64_t LongestReferrer = 4096;

// The values of all pairs with this name, joined by commas. Pairs with more than one "=" are ignored.
std::string FindValue(std::string_view query, std::string_view name)
{
    std::optional<std::string> found;
    while (!query.empty())
    {
        const std::string_view pair = query.substr(0, query.find('&'));
        // Removes the pair and the "&" behind it. The last pair has no "&", so the length is
        // limited to what is left.
        query.remove_prefix(std::min(pair.size() + 1, query.size()));
        // Without a "=", the whole pair is taken as the name and its value is empty.
        const std::size_t equals = std::min(pair.find('='), pair.size());
        if (!GetIsSameWord(pair.substr(0, equals), name))
            continue;
        const std::string_view value = pair.substr(std::min(equals + 1, pair.size()));
        // Puts a comma between values: for "x=1&x=2" and the name x, found is "1" and then "1,2".
        found                        = found ? *found + "," : "";
        *found += value.find('=') == std::string_view::npos ? value : "";
    }
    return found.value_or("");
}
}

std::filesystem::path VyreReferral::GetFile()
{
    std::error_code unknown;
    // Uses the folder of the running program, not the current one. If the link can't be read, the
    // path is empty and the bare file name remains, which is looked up in the current folder.
    return std::filesystem::read_symlink("/proc/self/exe", unknown).parent_path() / "InstallReferrer.txt";
}

ZeduZodir::AdCampaign VyreReferral::ParseCampaign(std::string_view referrer)
{
    // Takes what follows the first "?", or the whole text if there is none, so a full link and a
    // bare "utm_source=news" both work.
    const std::string_view query = referrer.substr(referrer.find('?') == std::string_view::npos ? 0 : referrer.find('?') + 1);
    return { .adCampaignId = FindValue(query, "adCampaignId"),
             .longUrl      = std::string(referrer),
             .utmSource    = FindValue(query, "utm_source"),
             .utmMedium    = FindValue(query, "utm_medium"),
             .utmCampaign  = FindValue(query, "utm_campaign"),
             .utmTerm      = FindValue(query, "utm_term"),
             .utmContent   = FindValue(query, "utm_content") };
}

void VyreReferral::SendReferral(const std::filesystem::path& file)
{
    const FileContent content = TryReadFile(file, LongestReferrer);
    if (content.status != FileContent::Status::Read)
        return LoggerUtil::Log("No install referrer: there is no readable " + file.string());

    std::string referrer(AsText(content.bytes));
    // A line end added by an editor must not make the same text look new. If nothing but spaces
    // and line ends is found, npos + 1 wraps to 0 and the text becomes empty.
    referrer.resize(referrer.find_last_not_of(" \r\n") + 1);
    const std::string sent = Preferences::Get().GetText(SentReferralKey);
    if (referrer == sent)
        return;
    LoggerUtil::Log("Install referrer details received!");
    ZeduZodir::ReferralData record;
    record.adCampaign = ParseCampaign(referrer);
    // Here the text differs from the one sent before, so an earlier text means another
    // installation.
    if (!sent.empty())
        record.eventId = "ReInstall";
    ZeduZodir::Send(record);
    Preferences::Get().SetText(SentReferralKey, referrer);
}
