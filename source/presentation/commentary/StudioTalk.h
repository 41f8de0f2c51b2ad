#pragma once

#include <optional>
#include <string>
#include <vector>

class ClipSequences;
struct CommentarySituation;

// While the computer bats quietly early in a Test innings, two speakers in the studio talk during play: three conversations in
// a match, each spread over several balls. This class decides which clip comes next; CommentaryManager plays it.
class StudioTalk
{
public:
    static constexpr int Conversations = 3;

    // The clips of a conversation. "_C1_" or "_C2_" in a name tells who speaks it.
    static std::vector<std::string> GetClips(int conversation, bool isEnglish);

    // While the studio speaks, the match commentator is silent.
    bool GetHasFloor() const { return m_bCommentatorPlaying; }
    void GiveWay() { m_bCommentatorPlaying = false; }
    void GiveWayUnlessQuiet(const CommentarySituation& now);

    // Before a ball: the first clip of a conversation, or a filler that returns to it.
    std::optional<std::string> BeforeBall(const CommentarySituation& now, ClipSequences& clips);
    // The next clip, when the last one has ended and the studio may continue.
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
