#include "tools/clips/ClipMeter.h"

#include "data/tables/BowlingTables.h"
#include "data/tables/FieldingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/animation/Clip.h"
#include "engine/animation/Rig.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/fielding/CatchGrid.h"
#include "tools/clips/ClipRole.h"
#include "tools/clips/ResourceNames.h"
#include "tools/clips/ShownFacts.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

#include <map>

REFLECT(ClipMeter)
{
    FIELD(m_ResultText);
}

namespace
{
constexpr float StepSeconds = 1.0f / 60;

// Both hands and the point between them, relative to the actor.
std::array<Vector3, 3> FindHands(const GameObject& actor)
{
    const auto find = [&actor](const char* ball) {
        const GameObject* found = actor.FindBelow(ball);
        return found ? actor.GetTransform().ToLocal(found->GetTransform().GetPosition()) : Zero;
    };
    const Vector3 right = find("BallObjectRightHand"), left = find("BallObjectLeftHand");
    return { right, left, (right + left) / 2.0f };
}

// Plays one clip on a figure, from the figure's place.
class MeasuredClip
{
public:
    MeasuredClip(GameObject& actor, const std::string& path, bool isMirrored)
        : m_Actor(actor)
        , m_Rig(actor)
        , m_Clip(Resources::Get().Load<Clip>(path))
        , m_IsMirrored(isMirrored)
    {}

    float GetSeconds() const { return m_Clip ? m_Clip->seconds : 0; }

    void Show(float seconds) { m_Rig.Show(m_Clip, seconds, m_IsMirrored); }

    std::array<Vector3, 3> GetHands(float seconds)
    {
        Show(seconds);
        return FindHands(m_Actor);
    }

    float GetDistance(float seconds)
    {
        const auto find = [&](float at) {
            m_Rig.Show(m_Clip, at, m_IsMirrored);
            const GameObject* root = m_Actor.FindPath("MainRoot");
            return (root ? *root : m_Actor).GetTransform().GetPosition();
        };
        const Vector3 way = find(seconds) - find(0);
        return std::hypot(way.x, way.z);
    }

private:
    GameObject&                 m_Actor;
    Rig                         m_Rig;
    const std::shared_ptr<Clip> m_Clip;
    const bool                  m_IsMirrored;
};

// Compares the clip with the time and place in its table.
void Compare(const std::string& clip, MeasuredClip& measured, float seconds, Vector3 reach)
{
    constexpr float LargestMiss = 0.2f;  // the size of a ball and a glove, and the width of an open hand

    float miss = std::numeric_limits<float>::max();
    for (const Vector3& hand : measured.GetHands(seconds))
        miss = std::min(miss, glm::distance(hand, reach));
    if (miss > LargestMiss)
        Log::Error(
            fmt::format("{} has its hands {:.2f} m from the ball after {:.2f} s. Bake its table anew.", clip, miss, seconds));
}

template <class Animation>
std::optional<int> FindAnimation(const std::string& clip)
{
    for (const std::string& name : { clip, "k" + clip })
        if (const std::optional<Animation> animation = FromText<Animation>(name))
            return static_cast<int>(*animation);
    return std::nullopt;
}

void Write(const std::string& file, const std::string& text)
{
    if (!WriteFile(std::filesystem::path(file), std::string_view(text)))
        Log::Error(file + " can't be written here.");
}

GameObject* FindActor(std::string_view folder)
{
    for (ClipRole* role : GameObject::FindAll<ClipRole>(true))
        if (std::ranges::count(role->GetFolders(), folder) > 0)
            return &role->GetGameObject();
    return nullptr;
}
}

int GetKeeperCell(const GameObject& keeper)
{
    // The grid is seen from the front.
    const Vector3 hands = FindHands(keeper)[2];
    return KeeperCatchGrid.GetCell({ -hands.x, hands.y });
}

void ClipMeter::OnFrame()
{
    if (Input::Get().GetWentDown(Key::F9))
        MeasureAll();
}

void ClipMeter::MeasureAll()
{
    GameDataReader& tables = GameDataReader::Instance();
    if (!tables.LoadData() || !tables.LoadDataBasedOnMatchType())
        return Log::Error("Without the tables there is nothing to compare the clips with.");

    struct Part
    {
        std::string_view folder;
        int (ClipMeter::*measure)(GameObject& actor);
    };
    int clips = 0;
    for (const Part& part : { Part{ "Keeping", &ClipMeter::MeasureKeeper }, Part{ "Fielding", &ClipMeter::MeasureFielder },
                              Part{ "Bowling/Actions", &ClipMeter::MeasureBowler } })
        if (GameObject* actor = FindActor(part.folder))
        {
            const Vector3    place = actor->GetTransform().GetPosition();
            const Quaternion turn  = actor->GetTransform().GetRotation();
            clips += (this->*part.measure)(*actor);
            actor->GetTransform().SetPose(place, turn);
        }
    SetWords(m_ResultText, "Measured");
    Log::Info(fmt::format("{} clips are measured: see keeper.txt, keeper-cells.txt, fielders.txt and bowlers.txt.", clips));
}

// Also finds the cells of the keeper's grid that his hands pass, and when.
int ClipMeter::MeasureKeeper(GameObject& keeper)
{
    std::map<int, std::map<int, float>> cells;
    std::string                         times;
    int                                 count = 0;
    for (const std::string& clip : FindNames("Clips/Keeping", ".clip"))
    {
        const std::optional<int> id   = FindAnimation<KeeperAnimation>(clip);
        const AnimInfo*          take = nullptr;
        for (const auto& row : GameDataReader::Instance().m_KeeperAnimationLayout)
            for (const AnimInfo& info : row.animFastBowler)
                if (id && info.animId == *id)
                    take = &info;
        if (!take)
            continue;
        for (const bool isMirrored : { false, true })
        {
            MeasuredClip measured(keeper, "Clips/Keeping/" + clip, isMirrored);
            int          last = 0;
            for (float seconds = 0; seconds <= take->perfectTime; seconds += StepSeconds)
            {
                measured.Show(seconds);
                const int cell = GetKeeperCell(keeper);
                if (cell == 0 || std::exchange(last, cell) == cell)
                    continue;
                const auto [known, isNew] = cells[cell].try_emplace(*id, seconds);
                if (!isNew)
                    known->second = (known->second + seconds) / 2;
            }
        }
        MeasuredClip measured(keeper, "Clips/Keeping/" + clip, false);
        Compare(clip, measured, take->perfectTime, take->reach);
        times += fmt::format("{},{},{}\n", *id, take->perfectTime, measured.GetDistance(take->perfectTime));
        ++count;
    }
    std::string lines;
    for (const auto& [cell, clips] : cells)
    {
        std::string infos;
        for (const auto& [id, seconds] : clips)
            infos += fmt::format("{}{{\"a\":{},\"t\":{:.3f}}}", infos.empty() ? "" : ",", id, seconds);
        lines += fmt::format("{}->{{\"animInfos\":[{}]}}\n", cell, infos);
    }
    Write("keeper-cells.txt", lines);
    Write("keeper.txt", times);
    return count;
}

int ClipMeter::MeasureFielder(GameObject& fielder)
{
    std::string before, lines;
    int         count = 0;
    for (const FielderAnimationData& row : GameDataReader::Instance().m_FielderAnimationData)
        before += fmt::format("{}, {},{}\n", row.animId, row.perfectFrameTime, row.distanceOffset);
    Log::Info(before);  // to compare it with what is measured now
    for (FielderAnimationData& row : GameDataReader::Instance().m_FielderAnimationData)
    {
        const std::string path = "Clips/Fielding/" + row.animName;
        if (row.perfectFrameTime <= 0 || !Resources::Get().GetExists(path + ".clip"))
        {
            lines += fmt::format("{},0,0\n", row.animId);
            continue;
        }
        MeasuredClip measured(fielder, path, false);
        Compare(row.animName, measured, row.perfectFrameTime, row.reach);
        // Until the game ends, fielders use the measured time; the table's file stays unchanged.
        if (const float contact = ReadClipFacts(path).contactSeconds; contact > 0)
            row.perfectFrameTime = contact;
        row.distanceOffset = measured.GetDistance(row.perfectFrameTime);
        lines += fmt::format("{},{},{}\n", row.animId, row.perfectFrameTime, row.distanceOffset);
        ++count;
    }
    Write("fielders.txt", lines);
    return count;
}

// With both arms and from both sides of the wicket. The bowler starts where a match places him, and the ball must leave his
// hand at the match's release point.
int ClipMeter::MeasureBowler(GameObject& bowler)
{
    constexpr float LargestMiss = 0.05f;

    struct Side
    {
        const char* name;
        const char* clip;
        Vector3 BowlerAnimTransformData::* start;
        Vector3 BowlerAnimTransformData::* release;
        bool                               isLeftArm;
    };
    using Row = BowlerAnimTransformData;
    constexpr std::array Sides{ Side{ "RO", "_RO_LO", &Row::InitialPositionRO, &Row::ReleasePointRO, false },
                                Side{ "RR", "_RR_LR", &Row::InitialPositionRR, &Row::ReleasePointRR, false },
                                Side{ "LO", "_RO_LO", &Row::InitialPositionRO, &Row::ReleasePointLO, true },
                                Side{ "LR", "_RR_LR", &Row::InitialPositionRR, &Row::ReleasePointLR, true } };

    std::string lines;
    int         count = 0;
    for (const Row& row : GameDataReader::Instance().m_BowlerAnimTransformData)
        for (const Side& side : Sides)
        {
            const std::string path = "Clips/Bowling/Actions/" + ToText(row.animIndex) + side.clip;
            const float       at   = ReadClipFacts(path).contactSeconds;
            if (at <= 0)
                continue;
            Vector3 start = row.*side.start;
            if (side.isLeftArm)
                start.x = -start.x;
            bowler.GetTransform().SetPose(start, NoRotation);
            MeasuredClip  measured(bowler, path, side.isLeftArm);
            const Vector3 ball = bowler.GetTransform().ToWorld(measured.GetHands(at)[side.isLeftArm ? 1 : 0]);
            lines += fmt::format("{} ReleasePoint_{} :: {{\"x\":{:.2f},\"y\":{:.2f},\"z\":{:.2f}}}\n", ToText(row.animIndex),
                                 side.name, ball.x, ball.y, ball.z);
            if (const float miss = glm::distance(ball, row.*side.release); miss > LargestMiss)
                Log::Error(fmt::format("{} lets go {:.2f} m from the table's release point {}.", ToText(row.animIndex), miss,
                                       side.name));
            ++count;
        }
    Write("bowlers.txt", lines);
    return count;
}
