#pragma once

#include "online/session/MatchSearch.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Control;
class InputField;
class MultiplayerFriendEntry;
class Text;
class Toggle;

// Matches with friends: by invitation, or in a private room whose code the friend types. The player can also find new friends
// here.
class MultiplayerFriendsPanel : public Orvel::UI::AnimatableState
{
    REFLECTED(MultiplayerFriendsPanel);

public:
    // `kind` is the kind of match for which friends are invited
    static void Open(IUIStateMachine& menu, const SearchTerms& kind = { .type = Defines::MatchType::FRIENDLY });

    void Invite(const std::string& user);
    void JoinFriend(const std::string& user);  // in the room in which he waits

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnClickBack() override;

private:
    void Fill();
    void OnDisconnected(RoomClient::Cause cause);
    void OnFriendCodeValueChanged(const std::string& text);
    void OnCreateRoomClicked();
    void OnJoinRoomViaCodeClicked();
    void JoinRoom(const std::string& code);
    void EnterRoom(const std::string& room);
    void OnAddFriend();
    void OnCopyCode();
    int  GetOvers() const;

    static bool               GetIsFriendly() { return s_Kind.type == Defines::MatchType::FRIENDLY; }
    static inline SearchTerms s_Kind{ .type = Defines::MatchType::FRIENDLY };

    Handle<MultiplayerFriendEntry> m_SampleEntry;
    Handle<GameObject>             m_NoFriends;  // explains how to find friends
    Handle<Text>                   m_Fee;
    Handle<Text>                   m_OwnCode;
    Handle<Toggle>                 m_FiveOvers;
    Handle<GameObject>             m_Overs;  // only one against one has a choice of overs
    Handle<InputField>             m_JoinRoomCodeInputField;
    Handle<Control>                m_JoinRoomButton;
    Handle<InputField>             m_FriendCodeField;
    Handle<Control>                m_AddFriendButton;

    std::vector<Handle<MultiplayerFriendEntry>> m_FriendEntries;
    float                                       m_SecondsToRefresh = 0;
    bool                                        m_WasConnected     = false;
};
