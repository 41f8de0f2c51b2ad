#pragma once

#include "core/util/MonobehaviourPool.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <optional>
#include <string>
#include <vector>

class InputField;
class ScrollView;
class StackLayout;
class Text;
class Toggle;
struct RoomEvent;

// A window of the text chat: with all players, or only with the partner.
class MLChatHandler : public Component
{
    REFLECTED(MLChatHandler);

public:
    enum class ChatWindowType { Team = 0, All = 1 };

    void           SetChatWindowType(ChatWindowType type) { m_ChatWindowType = type; }
    ChatWindowType GetChatWindowType() const { return m_ChatWindowType; }

    void OnInitialize();
    void OnConnected();  // once the players of a new match are known

    // Shows the message if it is for this window. False otherwise.
    bool Take(const RoomEvent& event);
    void OnClickQuickMessage(const std::string& message);
    void ShowNewest();  // once the window is open: before, its list has no length
    void StartTyping();
    void FocusQuickMessages();  // a gamepad writes slowly

    void OnFrame() override;
    void OnDisable() override { m_SecondsToGoOn = 0; }  // whoever opens it again has time to begin

private:
    void OnSend();
    void OnEntered();
    void StopTyping();
    bool SendChatMessage(const std::string& text);  // false if it can't be sent now
    void Add(const std::string& name, const std::string& message, bool isOwn);
    void FillQuickMessages();

    Handle<Text>        m_GreetedNames;
    Handle<Text>        m_Greeting;
    Handle<ScrollView>  m_Transcript;
    Handle<StackLayout> m_SampleMessage;
    Handle<InputField>  m_InputField;
    Handle<GameObject>  m_SampleQuickMessage;
    Handle<Toggle>      m_MuteChatToggle;

    ChatWindowType                                      m_ChatWindowType = ChatWindowType::All;
    std::optional<Pool::MonobehaviourPool<StackLayout>> m_Messages;
    std::vector<std::string>                            m_QuickMessages;
    int                                                 m_LastMsgId     = 0;
    float                                               m_SecondsToGoOn = 0;  // in which the next line may begin
};
