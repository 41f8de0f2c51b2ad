#include "tests/server/conductor/ChangedGame.h"

using Protocol::Table;

namespace
{
constexpr std::uint8_t MatchEvent = 45;
}

bool ChangedGame::ChangeJson(Bytes& message, std::uint8_t code, const std::function<void(Json&)>& change)
{
    constexpr const char* Text = "RA";

    std::optional<Protocol::Message> said = Protocol::DecodeMessage(message);
    const Table*                     data = said ? said->fields.Find<Table>("payload") : nullptr;
    const std::string*               text = data ? data->Find<std::string>(Text) : nullptr;
    if (!text || said->fields.Get<std::uint8_t>("code") != code)
        return false;
    Json record = Json::parse(*text);
    change(record);
    Table changed = *data;
    changed.Set(Text, record.dump());
    said->fields.Set("payload", changed);
    message = Protocol::Encode(*said);
    return true;
}

void ChangedGame::KeepMatch(Bytes& message)
{
    const std::optional<Protocol::Message> said = Protocol::DecodeMessage(message);
    const Table*                           data = said ? said->fields.Find<Table>("payload") : nullptr;
    if (data && !data->GetEntries().empty() && said->fields.Get<std::uint8_t>("code") == MatchEvent)
        message = Protocol::Encode({ Protocol::Kind::Ping, {} });
}

void ChangedGame::BeginSetUpAgain(Bytes& message, int times)
{
    constexpr const char *State = "R11", *Round = "RC";
    constexpr int         TeamSelectionState = 9, SquadSelectionState = 11;

    std::optional<Protocol::Message> said  = Protocol::DecodeMessage(message);
    const Table*                     data  = said ? said->fields.Find<Table>("payload") : nullptr;
    const int                        state = data ? data->Get<std::int32_t>(State) : 0;
    if (state < TeamSelectionState || state > SquadSelectionState)
        return;
    Table changed = *data;
    changed.Set(Round, times);
    said->fields.Set("payload", changed);
    message = Protocol::Encode(*said);
}

void ChangedGame::ForgeScore(Bytes& message)
{
    constexpr std::size_t Innings = 4;
    ChangeJson(message, MatchEvent, [](Json& match) {
        for (Json& field : match)
            if (field.is_array() && field.size() == Innings && field[0].is_array())
                field[0].at(1) = 400;
    });
}

bool ChangedGame::TellAnotherScore(Bytes& message, int player)
{
    constexpr const char *State = "R11", *Score = "RB";
    constexpr int         GamePlayState = 19;

    std::optional<Protocol::Message> said  = Protocol::DecodeMessage(message);
    const Table*                     data  = said ? said->fields.Find<Table>("payload") : nullptr;
    const std::int32_t*              score = data ? data->Find<std::int32_t>(Score) : nullptr;
    if (!score || data->Get<std::int32_t>(State) != GamePlayState)
        return false;
    Table changed = *data;
    changed.Set(Score, *score + 1000);
    said->fields.Set("payload", changed);
    said->fields.Set("receivers", Protocol::IntList{ player });
    message = Protocol::Encode(*said);
    return true;
}

void ChangedGame::KeepBall(Bytes& message)
{
    std::optional<Protocol::Message> said = Protocol::DecodeMessage(message);
    const Table*                     data = said ? said->fields.Find<Table>("payload") : nullptr;
    if (!data || said->fields.Get<std::uint8_t>("code") == Protocol::EventCode::GameState)
        return;
    Table emptied;
    for (const char* key : { "R0", "R1", "R17" })  // or the others would ask for this event again
        if (const Protocol::Value* kept = data->Find(key))
            emptied.Set(key, *kept);
    said->fields.Set("payload", emptied);
    message = Protocol::Encode(*said);
}

int ChangedGame::CallOver(Bytes& message, int step)
{
    constexpr std::int32_t GameEndState = 21;

    std::optional<Protocol::Message> said = Protocol::DecodeMessage(message);
    const Table*                     data = said ? said->fields.Find<Table>("payload") : nullptr;
    if (step == 0)
    {
        if (!data || said->fields.Get<std::uint8_t>("code") != Protocol::EventCode::GameState)
            return step;
        Table changed = *data;
        changed.Set(Protocol::Property::ToldState, GameEndState);
        said->fields.Set("payload", changed);
        message = Protocol::Encode(*said);
    }
    else if (step == 1)
    {
        const Table claim{ { Protocol::Property::MatchResult, std::string(R"({"matchResult":2})") } };
        message = Protocol::Encode({ Protocol::Kind::SetPlayerProperties, { { "properties", claim } } });
    }
    else
        message = Protocol::Encode({ Protocol::Kind::Leave, {} });
    return step + 1;
}
