#include "online/talk/MLChatHandler.h"

#include "core/util/Texts.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/TipData.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Language.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "engine/ui/text/Utf8.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "online/match/turns/MPTimerPanel.h"
#include "online/session/MLManager.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"

#include <fmt/ranges.h>

using Protocol::Table;

REFLECT(MLChatHandler)
{
    FIELD(m_GreetedNames);
    FIELD(m_Greeting);
    FIELD(m_Transcript);
    FIELD(m_SampleMessage);
    FIELD(m_InputField);
    FIELD(m_SampleQuickMessage);
    FIELD(m_MuteChatToggle);
    METHOD(OnSend);
}

namespace
{
constexpr std::size_t MessageLimit   = 1000;
constexpr int         LongestMessage = 120;  // characters
constexpr float       SecondsToGoOn  = 4;

// The keys of a message. The sender is known from the connection.
constexpr std::int32_t SenderId = 0, Message = 1, MessageId = 3, WindowType = 4;

// A batsman's keys already belong to play while the bowler still chooses what to bowl.
bool GetIsBallComing()
{
    const GamePlayController* play   = GamePlayController::Instance();
    const BowlerController*   bowler = play ? play->GetBowlerController() : nullptr;
    return !Ui::Get().focus.GetTakesKeys() && (!bowler || bowler->GetIsBowlingStarted());
}
}

void MLChatHandler::OnInitialize()
{
    m_InputField.Get()->SetLimit(LongestMessage);
    m_InputField.Get()->onEntered.Add(*this, [this](const std::string&) { OnEntered(); });
    GameObject& sample = m_SampleMessage.Get()->GetGameObject();
    m_Messages.emplace(*m_SampleMessage.Get(), *sample.GetParent());
    FillQuickMessages();
}

// They are always in sight above the field, so that no list has to be opened in the middle of a match.
void MLChatHandler::FillQuickMessages()
{
    std::vector<TipData> table;
    if (!LoadTable("Data/QuickMessages", table))
        return;
    GameObject& sample = *m_SampleQuickMessage.Get();
    for (const TipData& row : table)
    {
        m_QuickMessages.push_back(row.Description);
        GameObject& button = sample.Clone(sample.GetParent());
        button.SetActive(true);
        button.GetBelow<Text>(true)->SetText(row.Description);
        button.Get<Button>()->onClick.Add(*this, [this, message = row.Description] { OnClickQuickMessage(message); });
    }
}

void MLChatHandler::OnConnected()
{
    m_Messages->ReturnAllItemsToPool();
    m_InputField.Get()->SetText("");  // was meant for the last opponent
    m_LastMsgId = 0;
    m_MuteChatToggle.Get()->SetIsOn(false);

    const MatchSeats&        seats = MLManager::Instance().GetSeats();
    std::vector<std::string> names;
    for (const SeatedPlayer& player : seats.GetPlayers())
        if (player.user != seats.GetOwnUser() && !player.name.empty() &&
            (m_ChatWindowType == ChatWindowType::All || seats.GetIsOnOwnSide(player.user)))
            names.push_back(player.name);
    m_GreetedNames.Get()->SetPlainText(fmt::format("{}", fmt::join(names, ", ")));
    SetWords(m_Greeting, names.empty() ? "" : names.size() > 1 ? "HAVE JOINED THE CHAT!" : "HAS JOINED THE CHAT!");
}

void MLChatHandler::OnSend()
{
    // While the line is away, the words stay in the field.
    if (SendChatMessage(m_InputField.Get()->GetText()))
        m_InputField.Get()->SetText("");
}

// Another line often follows at once. Its letters must not reach the match, unless a ball is on its way.
void MLChatHandler::OnEntered()
{
    if (!m_InputField.Get()->GetText().empty() && !GetIsBallComing())
    {
        StartTyping();
        m_SecondsToGoOn = SecondsToGoOn;
    }
    OnSend();
}

void MLChatHandler::OnFrame()
{
    InputField&       field  = *m_InputField.Get();
    const std::size_t length = Utf8::Count(field.GetText());
    if (!field.GetIsTyping())
        m_SecondsToGoOn = 0;
    // No line begins with a space: the player means a button of the match, and would see nothing happen.
    else if (field.GetText() == " " && Input::Get().GetLastDevice() == InputDevice::Keyboard)
        StopTyping();
    else if (length > 1)
        m_SecondsToGoOn = 0;
    else if (m_SecondsToGoOn > 0)
    {
        // When the bowler runs up, however late, a single letter was meant for a shot or a step.
        if (length == 0)
            m_SecondsToGoOn -= Clock::Get().GetUnscaledFrameSeconds();
        if (m_SecondsToGoOn <= 0 || GetIsBallComing())
            StopTyping();
    }
}

void MLChatHandler::StopTyping()
{
    m_SecondsToGoOn = 0;
    m_InputField.Get()->SetText("");
    Ui::Get().focus.EndTyping();
}

void MLChatHandler::OnClickQuickMessage(const std::string& message)
{
    SendChatMessage(message);
}

void MLChatHandler::StartTyping()
{
    m_InputField.Get()->Press();
}

void MLChatHandler::FocusQuickMessages()
{
    if (Button* first = m_SampleQuickMessage.Get()->GetParent()->GetBelow<Button>())
        Ui::Get().focus.Set(first);
}

bool MLChatHandler::SendChatMessage(const std::string& text)
{
    if (text.empty())
        return false;
    MLManager&        session = MLManager::Instance();
    RoomClient&       client  = session.GetClient();
    const MatchSeats& seats   = session.GetSeats();
    const Table       message{ { SenderId, client.GetUser() },
                               { Message, text },
                               { MessageId, m_LastMsgId + 1 },
                               { WindowType, static_cast<std::int32_t>(m_ChatWindowType) } };
    if (m_ChatWindowType == ChatWindowType::All)
        return client.RaiseEvent(MLEventCodes::kChatMessage, message, RoomClient::Receivers::All);
    const SeatedPlayer* partner = seats.GetPartner(seats.GetOwnUser());
    const RoomPlayer*   player  = partner ? client.GetRoom().FindUser(partner->user) : nullptr;
    return player && client.RaiseEvent(MLEventCodes::kChatMessage, message, { player->number, client.GetRoom().ownNumber });
}

bool MLChatHandler::Take(const RoomEvent& event)
{
    const Table* data = std::get_if<Table>(&event.payload);
    const auto*  type = data ? data->Find<std::int32_t>(WindowType) : nullptr;
    const auto*  text = data ? data->Find<std::string>(Message) : nullptr;
    if (event.code != MLEventCodes::kChatMessage || !type || !text || text->empty() ||
        *type != static_cast<std::int32_t>(m_ChatWindowType))
        return false;

    const RoomView&   room   = MLManager::Instance().GetClient().GetRoom();
    const RoomPlayer* sender = room.Find(event.sender);
    const bool        isOwn  = event.sender == room.ownNumber;
    const bool        isTeam = m_ChatWindowType == ChatWindowType::Team;
    if (!sender || (!isOwn && m_MuteChatToggle.Get()->GetIsOn()) ||
        (isTeam && !MLManager::Instance().GetSeats().GetIsOnOwnSide(sender->user)))
        return false;
    m_LastMsgId = std::clamp(data->Get<std::int32_t>(MessageId), 0, 1'000'000'000);
    Add(sender->name, Extensions::NormalizeLength(*text, LongestMessage), isOwn);
    return true;
}

void MLChatHandler::Add(const std::string& name, const std::string& message, bool isOwn)
{
    if (m_Messages->GetAllExtractedItems().size() == MessageLimit)
        m_Messages->ReturnItemAtIndex(0);
    const GameObject& row = m_Messages->GetItemFromPool()->GetGameObject();
    row.FindBelow("Name")->Get<Text>()->SetPlainText(name);
    // The player's own name has another colour, so that he finds the answers to his messages.
    row.FindBelow("Name")->Get<Text>()->SetColor(isOwn ? Color(0.45f, 0.89f, 0.95f, 1) : Color(0.875f, 0.7f, 0.135f, 1));
    // Quick messages appear in the reader's language, all others as they were typed.
    const bool isQuick = std::ranges::count(m_QuickMessages, message) > 0;
    Text&      words   = *row.FindBelow("Message")->Get<Text>();
    isQuick ? words.SetText(message) : words.SetPlainText(message);
    ShowNewest();
    if (!GetGameObject().GetIsActive())
        ResuableUIContainer::Get<Orvel::UI::MPTimerPanel>()->ShowMessage(
            name, isQuick ? Language::Get().TranslateWords(message) : message, m_ChatWindowType == ChatWindowType::Team);
}

void MLChatHandler::ShowNewest()
{
    m_Transcript.Get()->SetPosition({ 0, 1 });
}
