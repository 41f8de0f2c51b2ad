/*
 * Collects events as records of 21 texts and passes them to the game's server and to a local file.
 * MakeRecord fills the slots, and SendEvent sorts by the player's answer: before StartSession a
 * record waits in m_PendingEvents, after a refusal it is dropped, and after consent it is written
 * at once and, if there is a client, also queued for the server. OnFrame empties that second queue
 * once the server has accepted the session, and OnQuitting hands over the rest. m_File is set only
 * while recording is allowed, so it also serves as the sign of consent.
 */
#include "telemetry/AnalyticsEvent.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/logging/FileUtils.h"
#include "core/logging/LoggerUtil.h"
#include "core/util/Dates.h"
#include "data/tables/GameDataReader.h"
#include "engine/Words.h"
#include "engine/app/Application.h"
#include "engine/device/Machine.h"
#include "engine/net/Network.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "telemetry/collector/GeoInfo.h"
#include "telemetry/collector/PixelSession.h"
#include "telemetry/collector/VyreAnalytics.h"
#include "telemetry/collector/VyreReferral.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/NoInternetView.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/chrono.h>

namespace
{
// One line of the file.
struct NotedEvent
{
    // The time of writing, not of the event: one that waited for the player's answer gets the time
    // of that answer.
    std::int64_t                       utcTicks = 0;
    // "cloud" or "attribution" in the calls below. Lines for the first carry device_id and
    // session_id, lines for the second carry Event_Name; failure reports have all three in the
    // cloud.
    std::string                        sink;
    std::string                        name;
    std::map<std::string, std::string> parameters;
};

// "param1" to "param20". The services expect all of them, also the empty ones.
std::map<std::string, std::string> GetParameters(const AnalyticsRecord& record)
{
    std::map<std::string, std::string> parameters;
    // Slot 0 is the event's name, so the loop begins at 1 and the numbers match the slots: the
    // account in slot 19 becomes "param19".
    for (std::size_t slot = 1; slot < record.size(); ++slot)
        parameters[fmt::format("param{}", slot)] = record[slot];
    return parameters;
}

std::filesystem::path GetEventsFile()
{
    return FileUtils::GetPersistentPath() / "Analytics" / "events.jsonl";
}

// For players who haven't agreed yet, and those whose server is away: drops the oldest events.
void Queue(std::deque<AnalyticsRecord>& events, const AnalyticsRecord& record)
{
    constexpr std::size_t MostEvents = 200;
    events.push_back(record);
    // The limit is checked after adding, so the newest record is always kept: the 201st pushes out
    // the first.
    if (events.size() > MostEvents)
        events.pop_front();
}

int GetBalance(Wallet currency)
{
    GameManager* game = GameManager::Instance();
    return game ? game->GetUserWallet().Get(currency) : 0;
}
}

REFLECT(AnalyticsEvent)
{}

REFLECT(NotedEvent)
{
    FIELD(utcTicks);
    FIELD(sink);
    FIELD(name);
    FIELD(parameters);
}

void AnalyticsEvent::OnCreate()
{
    MonoSingleton::OnCreate();
    // Only the object that is the singleton's instance subscribes; a second one would report each
    // screen and interruption again.
    if (!GetIsInstance())
        return;
    NoInternetView::onInterrupt.Add(this, &AnalyticsEvent::OnNetworkInterrupt);
    Orvel::UI::StateMachine::onShowScreen.Add(this, &AnalyticsEvent::ShowScreenEvent);
    ResuableUIContainer::onShowReusableUI.Add(this, &AnalyticsEvent::ShowReusableUIEvent);
    Application::Get().onQuitting.Add(this, &AnalyticsEvent::OnQuitting);
}

void AnalyticsEvent::OnDestroy()
{
    Orvel::UI::StateMachine::onShowScreen.RemoveAll(this);
    ResuableUIContainer::onShowReusableUI.RemoveAll(this);
}

void AnalyticsEvent::StartSession(bool isAllowed)
{
    const bool isFirst = !std::exchange(m_IsSessionInit, true);
    // Permission may be withdrawn later in the run. Without a file, SendEvent and Note drop
    // everything from here on.
    m_File.reset();
    if (isAllowed)
    {
        m_File.emplace(GetEventsFile());
        // Must run before the loop below empties m_PendingEvents, because StartClient copies that
        // list for the server.
        StartClient();
        if (isFirst)
        {
            const std::int64_t now = Utility::ConvertDatetimeToTimestamp(Clock::Get().GetLocalTicks());
            Note("cloud", "user_property", { { "sessionid_continue", fmt::format("{:%Y%m%d%H%M%S}", fmt::gmtime(now)) } });
            AddEvent("APP_LAUNCHES");
        }
    }
    else
        Forget();
    // The waiting events are taken out in both cases. After a refusal m_File is empty, so Note
    // writes none of them and they are gone.
    for (const Record& record : std::exchange(m_PendingEvents, {}))
        NoteInCloud(record);
}

void AnalyticsEvent::Forget()
{
    if (VyreAnalytics* client = m_Client.Get())
        client->Forget();
    else
        OfflinePosts().Clear();  // posts of earlier runs
    pendingVyreEventsList.clear();
    isVyreSessionInit = false;
    // Doesn't reset m_File. Append opens the file anew for each line, so if the player still
    // allows recording, the next event begins a fresh one.
    AnalyticsFile(GetEventsFile()).Delete();
}

void AnalyticsEvent::StartClient()
{
    // A client that exists is kept, and no collector is looked for. If none is found, m_Client
    // stays null and events go only to the file.
    std::optional<Collector> collector = m_Client ? std::nullopt : Collector::Find();
    if (!collector)
        return;
    GeoInfo::Instance().Init(*collector);
    PixelSession::Instance();
    VyreReferral::SendReferral();
    m_Client = &VyreAnalytics::Instance();
    // Subscribes before Start, so that an answer which comes during the call isn't missed.
    m_Client.Get()->OnInitializationComplete.Add(this, &AnalyticsEvent::OnSessionCreated);
    m_Client.Get()->Start(std::move(*collector), GetSessionId());
    // A copy, because StartSession still has to write the same events to the file.
    pendingVyreEventsList = m_PendingEvents;
}

void AnalyticsEvent::OnSessionCreated(bool isInitialized)
{
    LoggerUtil::Log("AnalyticsResultData onSessionCreated :  " + ToFlag(isInitialized));
    // Once accepted, a later report of failure doesn't take the session back; only Forget does.
    isVyreSessionInit |= isInitialized;
}

// Sends the events in order, only a few in each frame, because many may have waited for the session.
void AnalyticsEvent::OnFrame()
{
    constexpr int MostPerFrame = 4;
    // All conditions are tested again for each event, since LogEvent may change them. A full queue
    // of 200 needs 50 frames.
    for (int i = 0; i < MostPerFrame && isVyreSessionInit && m_Client && !pendingVyreEventsList.empty(); ++i)
    {
        m_Client.Get()->LogEvent(pendingVyreEventsList.front());
        pendingVyreEventsList.pop_front();
    }
}

// Creates no objects here, because the scenes are being destroyed.
void AnalyticsEvent::OnQuitting()
{
    // A player who leaves during his first online match is reported with the step he had reached:
    // Openers is 27 and gives "M_Step_27" with "force_closed". Other steps leave that text empty.
    if (m_OnlineStep != OnlineStep::None)
        FTUEEvents(fmt::format("M_Step_{}", static_cast<int>(m_OnlineStep)), "Multi_FTUE", true,
                   m_OnlineStep == OnlineStep::Openers ? "force_closed" : "", "");
    AppKill();
    UpdateGamePlayTime();
    // Set after the last regular reports. From now on SendEvent and SendFailure call CloseClient
    // themselves, because no frame will come to empty the queue.
    m_IsQuitting = true;
    CloseClient();
}

// May run several times while the game ends. The exchange empties the queue, so no event is handed
// over twice. Without an accepted session the client gets an empty list.
void AnalyticsEvent::CloseClient()
{
    if (VyreAnalytics* client = m_Client.Get())
        client->Close(isVyreSessionInit ? std::exchange(pendingVyreEventsList, {}) : std::deque<Record>());
}

const std::string& AnalyticsEvent::GetSessionId()
{
    // Made at the first call and then fixed, so all records of a run share it. It is the UTC time
    // as 14 digits, such as "20240131090507".
    if (m_SessionId.empty())
        m_SessionId = fmt::format("{:%Y%m%d%H%M%S}", fmt::gmtime(Utility::GetTimestampNow()));
    return m_SessionId;
}

void AnalyticsEvent::SendEvent(const Record& record)
{
    // Some events only exist in certain modes, and have an empty name in others.
    if (record[0].empty() || (m_IsSessionInit && !m_File))
        return;
    // After the test above, a missing file can only mean that the player hasn't answered yet.
    if (!m_File)
        return Queue(m_PendingEvents, record);

    if (m_Client && !isVyreSessionInit)
        LoggerUtil::Log("AnalyticsResultData onSessionCreated  not done wait ");
    // Queued even if the session is ready, so that a new event can't overtake older ones that
    // OnFrame hasn't sent yet.
    if (m_Client)
        Queue(pendingVyreEventsList, record);
    NoteInCloud(record);
    std::map<std::string, std::string> parameters = GetParameters(record);
    parameters["Event_Name"]                      = record[0];
    LoggerUtil::Log("VYSingularManager SendEventWithArgs :- " + record[0]);
    Note("attribution", record[0], parameters);
    // Objects that are destroyed at the end of the game still report that they were interrupted.
    if (m_IsQuitting)
        CloseClient();
}

// Doesn't wait for the session: a server that fails may never accept one. These reports have two parameters more than events.
void AnalyticsEvent::SendFailure(const Record& record)
{
    // Goes straight to the client, ahead of the events in pendingVyreEventsList.
    if (VyreAnalytics* client = m_Client.Get())
        client->LogEvent(record);
    std::map<std::string, std::string> parameters = GetParameters(record);
    parameters["Event_Name"]                      = record[0];
    parameters["param21"] = parameters["param22"] = "";
    std::map<std::string, std::string> inCloud    = parameters;
    inCloud["device_id"]                          = Machine::Get().GetInfo().id;
    inCloud["session_id"]                         = GetSessionId();
    Note("cloud", record[0], inCloud);
    Note("attribution", record[0], parameters);
    if (m_IsQuitting)
        CloseClient();
}

void AnalyticsEvent::NoteInCloud(const Record& record)
{
    std::map<std::string, std::string> parameters = GetParameters(record);
    parameters["device_id"]                       = Machine::Get().GetInfo().id;
    parameters["session_id"]                      = GetSessionId();
    LoggerUtil::Log("Cloud analytics: " + record[0]);
    Note("cloud", record[0], parameters);
}

void AnalyticsEvent::Note(std::string_view sink, std::string_view name, const std::map<std::string, std::string>& parameters)
{
    // Callers needn't check for consent: without a file nothing is written.
    if (m_File)
        m_File->Append(WriteJson(NotedEvent{ Clock::Get().GetUtcTicks(), std::string(sink), std::string(name), parameters }));
}

void AnalyticsEvent::Send(std::string_view name, std::initializer_list<std::string> own, Tail tail, const Record& rest)
{
    SendEvent(MakeRecord(name, own, tail, rest));
}

// Starts from `rest`, which usually brings the reward slots, and writes the name and `own` over it
// from slot 1. `own` may have fifteen texts at most, or it would run into the rewards at 16.
// Tail::Full fills level and account, Tail::Account only the account; without a user that slot
// stays as it was in `rest`.
AnalyticsEvent::Record AnalyticsEvent::MakeRecord(std::string_view name, std::initializer_list<std::string> own, Tail tail,
                                                  const Record& rest) const
{
    Record record = rest;
    record[0]     = name;
    std::ranges::copy(own, record.begin() + 1);
    if (tail == Tail::Full)
        record[LevelSlot] = GetParamForLevelAndTourName();
    if (const Account* user = tail != Tail::Environment ? Accounts::Instance().GetUser() : nullptr)
        record[AccountSlot] = user->id;
    // An environment that the caller has put into `rest` is kept.
    if (record[EnvironmentSlot].empty())
        record[EnvironmentSlot] = EnvironmentName;
    return record;
}

AnalyticsEvent::Record AnalyticsEvent::GetRewardSlots(std::string_view direction, Rewards rewards) const
{
    Record record;
    record[FirstRewards]  = std::string(direction) + GetFirstRewardsString(rewards);
    record[SecondRewards] = GetSecondRewardsString(rewards);
    return record;
}

AnalyticsEvent::Record AnalyticsEvent::ListPlayers(Names texts, std::size_t firstSlot)
{
    constexpr std::size_t MostPlayers = 11;
    Record                record;
    // The last text must still fit into the record: eleven names from slot 5 end at 15, just
    // before the rewards.
    std::copy_n(texts.begin(), std::min(texts.size(), MostPlayers), record.begin() + static_cast<std::ptrdiff_t>(firstSlot));
    return record;
}

std::string AnalyticsEvent::GetMatchNumber()
{
    const GameManager* game = GameManager::Instance();
    // Outside a match the current number isn't positive, and the count of matches played stands in
    // for it.
    return game && game->GetMatchEntry().currentMatchNumber > 0 ? std::to_string(game->GetMatchEntry().currentMatchNumber)
                                                                : GetMatchCount();
}

std::string AnalyticsEvent::GetModeOrMatch()
{
    const GameManager* game = GameManager::Instance();
    if (!game || game->GetGameMode() != Defines::GameMode::LEGEND_MODE)
        return GetMatchNumber();
    const LegendaryCampaignData* campaign = FindLegendaryCampaign(game->GetMatchKind().legendaryCampaignID);
    // For match 7 with legendary match 3 this gives "7|3|" and the campaign's name, which is empty
    // if the campaign isn't found.
    return fmt::format("{}|{}|{}", GetMatchNumber(), game->GetMatchKind().legendaryMatchID, campaign ? campaign->name : "");
}

std::string AnalyticsEvent::GetMatchCount()
{
    GameManager* game = GameManager::Instance();
    return std::to_string(game ? game->GetUserProfile().noOfMatchesPlayed : 0);
}

std::string AnalyticsEvent::GetVisitCount()
{
    GameManager* game = GameManager::Instance();
    return std::to_string(game ? game->GetUserProfile().multiplayerSectionVisitCount : 0);
}

std::string AnalyticsEvent::GetNetworkStatus() const
{
    switch (Network::Get().GetReachability())
    {
    case Reachability::Mobile: return "CarrierData";
    case Reachability::Local: return "LocalAreaNetwork";
    default: return "NoConnectivity";
    }
}

std::string AnalyticsEvent::GetReachability()
{
    switch (Network::Get().GetReachability())
    {
    case Reachability::Mobile: return "ReachableViaCarrierDataNetwork";
    case Reachability::Local: return "ReachableViaLocalAreaNetwork";
    default: return "NotReachable";
    }
}

std::string AnalyticsEvent::GetParamForLevelAndTourName() const
{
    GameManager*         game   = GameManager::Instance();
    const int            level  = game ? game->GetUserProfile().playerLevel : 1;
    const InternetStatus status = GetInternetStatus();
    const Reachability   line   = Network::Get().GetReachability();
    // Both the checked status and the device's own connection must be good to count as online. The
    // offline text leaves two fields empty, as in "12|||Offline", so that the number of separators
    // stays the same.
    if ((status != InternetStatus::NetVerified && status != InternetStatus::Slow) || line == Reachability::None)
        return fmt::format("{}|||Offline", level);
    return fmt::format("{}|{}|{}|Online", level, line == Reachability::Local ? "wifi" : "CarrierData",
                       status == InternetStatus::NetVerified ? "Good" : "Bad");
}

// For each kind the last reward counts; cards are all listed.
std::string AnalyticsEvent::GetFirstRewardsString(Rewards rewardsList) const
{
    int         tickets = 0;
    int         energy  = 0;
    std::string cards;
    std::string jersey = "p_j|0|0";
    for (const ItemAttributes& item : rewardsList)
    {
        const std::optional<Wallet> currency = item.type == ItemType::Wallet ? FromText<Wallet>(item.subType) : std::nullopt;
        // An empty optional equals no currency, so items that aren't money fall through to the
        // tests of their type.
        if (currency == Wallet::Tickets)
            tickets = item.value;
        else if (currency == Wallet::Energy)
            energy = item.value;
        else if (item.type == ItemType::PlayerCard)
            cards += fmt::format("|{}|{}|", item.subType, item.value);
        else if (item.type == ItemType::Jersey)
            jersey = fmt::format("p_j|{}|{}", item.subType, item.value);
    }
    // Each currency shows the reward and then the balance. With 5 tickets as the only reward and
    // balances of 40 and 12, the text is "t|5|40|e|0|12|p_c|0|0|p_j|0|0".
    return fmt::format("t|{}|{}|e|{}|{}|p_c{}{}", tickets, GetBalance(Wallet::Tickets), energy, GetBalance(Wallet::Energy),
                       cards.empty() ? "|0|0|" : cards, jersey);
}

std::string AnalyticsEvent::GetSecondRewardsString(Rewards rewardsList) const
{
    std::map<Wallet, int> amounts;
    std::string           buffs[2]   = { "spBuff|0|", "mpBuff|0|" };
    std::string           tournament = "tnmt|0|";
    std::string           noAds      = "noAds|0|";

    const auto listBuffs = [&rewardsList](std::string_view kind) {
        std::string list = fmt::format("{}|", kind);
        for (const ItemAttributes& item : rewardsList)
            list += fmt::format("{}|{}|", item.subType_1.empty() ? item.subType : item.subType_1, item.value);
        return list;
    };

    for (const ItemAttributes& item : rewardsList)
    {
        // Where there is a buff, its part names every reward of the list, money too.
        if (item.type == ItemType::SinglePlayerBuff || item.type == ItemType::MultiPlayerBuff)
        {
            const bool isMultiplayer = item.type == ItemType::MultiPlayerBuff;
            // The bool is the index: 0 is single player, 1 multiplayer. The list is complete after
            // the first buff, so the loop ends there; amounts of money that stood before the buff
            // also keep their own part.
            buffs[isMultiplayer]     = listBuffs(isMultiplayer ? "mpBuff" : "spBuff");
            break;
        }
        if (item.type == ItemType::Tournaments)
            tournament = fmt::format("tnmt|{}|", item.subType);
        else if (item.type == ItemType::NoAds)
        {
            // A limited offer also names its days, as in "noAds|LimitedTime|7|". If they can't be
            // read, the default "noAds|0|" stays.
            if (item.subType != "LimitedTime")
                noAds = fmt::format("noAds|{}|", item.subType);
            else if (const std::optional<int> days = ReadNumber<int>(item.subType_1))
                noAds = fmt::format("noAds|{}|{}|", item.subType, *days);
        }
        else if (const std::optional<Wallet> currency = FromText<Wallet>(item.subType);
                 currency && item.type == ItemType::Wallet)
            amounts[*currency] = item.value;
    }

    // Reading amounts[currency] adds a missing currency with 0, so coins that weren't given show
    // as "c|0|250|" at a balance of 250. Any test with contains must therefore come before such a
    // read.
    const auto money = [&amounts](std::string_view sign, Wallet currency) {
        return fmt::format("{}|{}|{}|", sign, amounts[currency], GetBalance(currency));
    };
    // The format needs spaces around the separators, but only if tokens were given.
    const int         tokens   = GetBalance(Wallet::DiscountWheelTokens);
    const std::string discount = amounts.contains(Wallet::DiscountWheelTokens)
                                     ? fmt::format("discountToken|{} | {} | ", amounts[Wallet::DiscountWheelTokens], tokens)
                                     : fmt::format("discountToken|0|{}|", tokens);
    return money("c", Wallet::Coins) + money("g", Wallet::Gems) + money("vq_c", Wallet::VQTCoins) +
           money("trophy", Wallet::Trophies) + buffs[0] + buffs[1] + tournament + noAds + discount;
}

Routine AnalyticsEvent::OnDisconnectTimerInterval()
{
    for (;;)
    {
        co_await RealSeconds(1);
        ++disconnectionIntervalTime;
    }
}

void AnalyticsEvent::OnNetworkInterrupt(InternetStatus status, bool isDisconnected)
{
    std::string interval;
    // The routine's id tells whether an outage is being counted. Repeated reports of the same
    // outage don't start a second counter, which would count each second twice.
    if (isDisconnected && disconnectionIntervalCoroutine == RoutineId::None)
        disconnectionIntervalCoroutine = StartRoutine(OnDisconnectTimerInterval());
    else if (!isDisconnected && disconnectionIntervalCoroutine != RoutineId::None)
    {
        StopRoutine(std::exchange(disconnectionIntervalCoroutine, RoutineId::None));
        // Taking the time also sets it to 0 for the next outage. Only the report that ends a
        // counted outage has an interval; in others it is empty.
        interval = fmt::format("{}", std::exchange(disconnectionIntervalTime, 0.f));
    }
    Send("network_interrupt",
         { "fps", ToText(status), interval, _currentScreenName, isDisconnected ? "disconnected" : "reconnected" },
         Tail::Environment);
}
