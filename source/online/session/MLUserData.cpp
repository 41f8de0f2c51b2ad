/*
 * Keeps one online match on disk so that a restarted game can find it again, and packs protocol
 * tables into text for its string fields. Saving stamps the session with the current server
 * address and account; loading compares both stamps with the present ones and yields nothing if
 * they, the age or the room don't fit. Saving, loading and deleting must use the same document
 * options, or they would miss each other's file.
 */
#include "online/session/MLUserData.h"

#include "core/settings/ServerAddress.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/files/Encoding.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "user/profile/Accounts.h"

REFLECT(MLUserData)
{
    FIELD(roomID);
    FIELD(matchType);
    FIELD(createdAt);
    FIELD(serverAddress);
    FIELD(account);
    FIELD(match);
    FIELD(userDataModel);
    FIELD(opponentDataModel);
    FIELD(matchSettings);
    FIELD(isMaster);
    FIELD(buffs);
    FIELD(hasPaidBuffs);
    FIELD(isInSetUp);
    FIELD(opensRoom);
    FIELD(restarts);
    FIELD(lostLines);
}

namespace
{
constexpr std::int64_t LongestMatchTicks = 3 * 3600 * TicksInASecond;

std::string GetAccountId()
{
    const Account* user = Accounts::Instance().GetUser();
    return user ? user->id : "";
}

// The same document for every kind of match
DocumentOptions GetSessionDocument()
{
    return { .customPath = "Online/Session.dat" };
}
}

std::string MLUserData::Write(const Protocol::Table& data)
{
    return ToBase64(Protocol::Encode(data));
}

// Text that isn't Base64 and bytes that don't decode both give an empty table, so callers can't
// tell damage from an empty table.
Protocol::Table MLUserData::Read(const std::string& data)
{
    const std::optional<Bytes> bytes = FromBase64(data);
    return bytes ? Protocol::Decode(*bytes).value_or(Protocol::Table()) : Protocol::Table();
}

void SaveSession(const MLUserData& session)
{
    // Stamps a copy, so the caller's session keeps its old address and account. createdAt is not
    // set here: left at 0, the session would be too old to load.
    MLUserData saved    = session;
    saved.serverAddress = ServerAddress::Load().address;
    saved.account       = GetAccountId();
    GamePrefsManager::Instance().Save(saved, GetSessionDocument());
}

std::optional<MLUserData> LoadSession()
{
    std::optional<MLUserData> session = GamePrefsManager::Instance().Load<MLUserData>(GetSessionDocument());
    // The distance counts in both directions, since the clock may have been set back: two hours
    // ago or ahead passes, exactly three hours doesn't.
    const bool isRecent = session && std::abs(Clock::Get().GetUtcTicks() - session->createdAt) < LongestMatchTicks;
    // On another server nobody knows the match, and without one it could be neither played on nor given up.
    const bool isHere = session && (session->serverAddress.empty() || session->serverAddress == ServerAddress::Load().address);
    // A session saved without an account fits whoever is signed in now.
    const bool isOwn  = session && (session->account.empty() || session->account == GetAccountId());
    return isRecent && isHere && isOwn && !session->roomID.empty() ? session : std::nullopt;
}

void DeleteSession()
{
    if (GamePrefsManager::Instance().isPrefsFileExists<MLUserData>(GetSessionDocument()))
        GamePrefsManager::Instance().Delete<MLUserData>(GetSessionDocument());
}
