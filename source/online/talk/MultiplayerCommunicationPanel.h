#pragma once

#include "online/talk/VoiceChat.h"
#include "ui/framework/AbstractResuableUI.h"

#include <set>
#include <vector>

class MLChatHandler;
class Toggle;
struct RoomEvent;

// Microphone, sound, text chat and reports, at the edge of the screen during the match and while the players meet.
class MultiplayerCommunicationPanel : public AbstractResuableUI
{
    REFLECTED(MultiplayerCommunicationPanel);

public:
    enum class ToggleName { Mic = 0, Speak = 1, Chat = 2, Report = 3 };

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;
    void OnHardwareBackClick() override;

private:
    void ShowOrHidePanel() { OpenPanel(!m_IsOpen); }
    void OpenPanel(bool isOpen);
    void SwitchOffAllToggles();
    bool GetIsChatOpen() const;
    void OnToggle(ToggleName toggle, bool isOn);
    void OnButtonClick(VoiceRoom room);  // in the menu for two against two
    void OnAll() { OnButtonClick(VoiceRoom::All); }
    void OnTeam() { OnButtonClick(VoiceRoom::Team); }
    void OnNone() { OnButtonClick(VoiceRoom::None); }
    void SetMicrophone(VoiceRoom room);
    void ShowState();
    void ShowReport();
    void OpenChat(std::size_t window);
    void OnEvent(const RoomEvent& event);
    void OnAddFriend();
    void MarkNews(bool isNew);
    void ShowRoom(const Handle<Text>& label, VoiceRoom room);

    Handle<GameObject>                 m_SidePanel;
    Handle<Toggle>                     m_MicToggle;
    Handle<Toggle>                     m_SoundToggle;
    Handle<Toggle>                     m_ChatToggle;
    Handle<Toggle>                     m_ReportToggle;
    Handle<Text>                       m_MicRoom;  // who hears the player, with two against two
    Handle<Text>                       m_SoundRoom;
    Handle<GameObject>                 m_AddFriendButton;
    Handle<GameObject>                 m_Menu;  // all, team or none
    Handle<GameObject>                 m_MenuNone;
    std::vector<Handle<GameObject>>    m_ChatNewMsgIndicators;
    std::vector<Handle<MLChatHandler>> m_ChatHandlers;   // with all, and with the partner
    std::vector<Handle<GameObject>>    m_UnreadWindows;  // marks in the menu, one for each of them
    Handle<GameObject>                 m_SpeakerPanel;
    Handle<Text>                       m_SpeakerName;

    std::set<std::size_t> m_Unread;  // chat windows with new messages

    ToggleName m_MenuOf     = ToggleName::Chat;
    bool       is2pVs2PMode = false;
    bool       m_IsOpen     = false;
    bool       m_IsSetting  = false;  // true while ShowState changes the toggles
};
