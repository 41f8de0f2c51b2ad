/*
 * Builds the links to rooms and to uploaded highlights, and reads them back. Both directions share
 * the path constants, so changing one of them also breaks links that players have already sent.
 * Read tries the path of matches before that of highlights, and accepts a link only if everything
 * behind the path is a complete code.
 */
#include "online/friends/InviteLinks.h"

#include "core/settings/ServerAddress.h"
#include "core/util/Terms.h"
#include "engine/Words.h"
#include "engine/ui/Language.h"
#include "online/friends/GameInvite.h"

namespace
{
constexpr std::string_view MatchPath = "/invite/", HighlightsPath = "/highlights/";
constexpr std::string_view Schemes[]     = { "ardentia://", "https://", "http://" };
constexpr std::size_t      LongestLink   = 200;
constexpr std::size_t      LettersOfFile = 10;

std::string MakeLink(std::string_view path, const std::string& code)
{
    const std::string server = ServerAddress::Load().address;
    return (server.empty() ? "ardentia:/" : server) + std::string(path) + code;
}

std::string_view FindCode(std::string_view link, std::string_view path)
{
    const std::size_t start = link.rfind(path);
    return start == std::string_view::npos ? std::string_view() : link.substr(start + path.size());
}

bool GetIsFileCode(std::string_view code)
{
    // The length must match exactly: a slash left behind the code makes eleven letters, and the
    // link is refused. Capitals are refused too, as Read doesn't change them for highlights.
    return code.size() == LettersOfFile && std::ranges::all_of(code, [](char letter) {
               return (letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9');
           });
}
}

std::string InviteLinks::GetInviteLink(const std::string& roomCode)
{
    return MakeLink(MatchPath, roomCode);
}

std::string InviteLinks::GetHighlightsLink(const std::string& file)
{
    return MakeLink(HighlightsPath, file);
}

std::optional<InviteLinks::Link> InviteLinks::Read(std::string_view text)
{
    if (text.size() > LongestLink ||
        std::ranges::none_of(Schemes, [text](std::string_view scheme) { return text.starts_with(scheme); }))
        return {};
    // A friend may have typed the link, in capitals.
    if (std::string code = ToSmallLetters(FindCode(text, MatchPath)); GetIsRoomCode(code, false) || GetIsRoomCode(code, true))
        return Link{ Link::Kind::Match, std::move(code) };
    if (const std::string_view code = FindCode(text, HighlightsPath); GetIsFileCode(code))
        return Link{ Link::Kind::Highlights, std::string(code) };
    return {};
}

std::string InviteLinks::GetInvitation(const std::string& roomCode)
{
    const auto translate = [](const char* words) { return Language::Get().TranslateWords(words); };
    // The room name itself tells the kind of match, so callers needn't pass it.
    const bool isCoop    = GetIsRoomCode(roomCode, true);
    return WithNames("Hi, Join me for a {} in Ardentia Cricket!\nCopy this code: {} and join in '{}' panel."
                     " You can also play by clicking on this link:\n{}",
                     { translate(isCoop ? "Co-op match" : "match"), roomCode.substr(0, LettersOfRoomCode),
                       translate(isCoop ? "Co-op" : "Play with friends"), GetInviteLink(roomCode) });
}
