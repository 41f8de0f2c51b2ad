#pragma once

#include <optional>

// When CloudSave uploads by itself. Each upload reads all documents, so it can't follow every change. But the player may go on with
// another device at any time, and leave this game open: then the other one should have what he has just done.
class UploadTimes
{
public:
    // Call it in each frame. True while a ball may be in play, which an upload would make stutter.
    bool GetIsInPlay();

    // Every few minutes, as the server wishes
    bool GetIsIntervalOver() const;
    void BeginInterval();

    // True once each time that an upload shouldn't wait for the interval.
    bool TakeReason();
    void OnPaid();
    void OnAsked() { m_UnansweredAt.reset(); }
    void OnUnanswered();

    // An auction that is left open goes on and saves its document by itself. That competes with nothing that the player does on another
    // device, so it doesn't count here. Everything else does: in doubt, he is asked.
    void OnSaved(bool isAuction);
    int  GetSaves() const { return m_Saves; }
    void OnUploaded(int saves) { m_UploadedSaves = saves; }  // as many as there were when the documents were read
    void OnAccountChanged() { m_UploadedSaves = None; }
    bool GetIsAllUploaded() const { return m_UploadedSaves == m_Saves; }

private:
    static constexpr int None = -1;

    double GetUsedAt() const;

    std::optional<double> m_IntervalAt;             // when it began, in real seconds, like all others
    std::optional<double> m_UnansweredAt;           // when the cloud last gave no answer
    bool                  m_HasPaid       = false;  // with real money
    double                m_PlayedAt      = 0;      // when a match last went on, or an auction served him
    double                m_LookedAt      = 0;      // when it was last seen whether he rests
    int                   m_Saves         = 0;      // not times: one frame may upload and then save
    int                   m_UploadedSaves = None;
};
