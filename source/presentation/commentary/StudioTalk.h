#pragma once

#include <optional>
#include <string>
#include <vector>

class ClipSequences;
struct CommentarySituation;

// While the computer bats quietly early in a Test innings, two voices in the studio talk over the play: three conversations a
// match, each spread over several balls. This decides which clip comes next; CommentaryManager plays it.
class StudioTalk
{
public:
    static constexpr int Conversations = 3;

    // The clips of a conversation. "_C1_" or "_C2_" in a name tells who speaks it.
    static std::vector<std::string> GetClips(int conversation, bool isEnglish);

    // While they have it, the match commentator says nothing.
    bool GetHasFloor() const { return m_bCommentatorPlaying; }
    void GiveWay() { m_bCommentatorPlaying = false; }
    void GiveWayUnlessQuiet(const CommentarySituation& now);

    // Before a ball: the clip with which they begin, or the filler with which they come back.
    std::optional<std::string> BeforeBall(const CommentarySituation& now, ClipSequences& clips);
    // A clip has ended and they still have the floor.
    std::optional<std::string> GoOn(const CommentarySituation& now);

    bool GetIsAtEnd(bool isEnglish) const;
    void EndConversation();

private:
    std::optional<std::string> TakeFloor(const CommentarySituation& now);
    bool                       GetIsQuiet(const CommentarySituation& now) const;

    bool        m_bCommentatorPlaying        = false;
    bool        m_bCommentatorSectionOnGoing = false;
    int         m_iCommentatorPartIndex      = 0;
    std::size_t m_iCommentatorSoundIndex     = 0;
    bool        m_IsEnglish                  = true;
};
