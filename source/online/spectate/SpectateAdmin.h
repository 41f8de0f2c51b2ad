#pragma once

#include "online/rooms/RoomClient.h"
#include "ui/framework/AnimatableState.h"

struct MLEventData;
class Text;

// Lists the running matches of each lobby. The player chooses one to watch.
class SpectateAdmin : public Orvel::UI::AnimatableState
{
    REFLECTED(SpectateAdmin);

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

private:
    void OnLobbyStatisticsUpdate(const std::map<std::string, int>& lobbies);
    void OnRoomListUpdate(const std::vector<ListedRoom>& rooms);
    void OnMLEvent(const MLEventData& news);
    void OnEvent(const RoomEvent& event);
    void ChooseLobby(const std::string& name);
    void Watch(const std::string& room);
    void ShowProgress(std::string_view words);
    void Leave(std::string_view message);

    using Entries = std::map<std::string, Handle<GameObject>>;
    // Returns its text.
    Text& ShowEntry(Entries& entries, const Handle<GameObject>& sample, const std::string& name, std::function<void()> onTouch);

    Handle<GameObject> m_LobbyTemplate;
    Handle<GameObject> m_RoomTemplate;
    Handle<GameObject> m_Playing;    // both lists
    Handle<GameObject> m_NoMatches;  // shown instead of the lists
    Handle<GameObject> m_NoneBegun;  // shown if the chosen lobby has no match

    Entries     m_Lobbies, m_Rooms;
    std::string m_Lobby;
    float       m_SecondsToRefresh = 0;
    int         m_Requests         = 0;  // for the match that the player wants to watch
    bool        m_IsJoining        = false;
    bool        m_HasEntered       = false;
};
