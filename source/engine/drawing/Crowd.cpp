#include "engine/drawing/Crowd.h"

#include "engine/drawing/BonePoses.h"
#include "engine/drawing/View.h"

namespace
{
constexpr float NearPixelsPerMetre = 94;  // others use the simple mesh anyway

// Up to four people are all detailed; from eight on, only the most important one.
std::size_t GetDetailedCount(std::size_t people)
{
    constexpr std::size_t Fewest = 1;
    constexpr std::size_t Budget = 9;
    return Budget - std::min(people, Budget - Fewest);
}
}

void Crowd::Choose(View& view, const BonePoses& poses)
{
    m_People.clear();
    for (const BonePoses::Pose& pose : poses.GetPoses())
    {
        if (view.GetPixelsPerMetre(pose.joints.center) < NearPixelsPerMetre || !view.GetSees(pose.joints))
            continue;
        // A person's clothes, head and hands have separate poses.
        const float notice = view.GetNotice(pose.joints.center);
        const auto  known =
            std::find_if(m_People.rbegin(), m_People.rend(), [&](const Person& person) { return person.root == pose.root; });
        if (known == m_People.rend())
            m_People.push_back({ pose.root, notice });
        else
            known->notice = std::max(known->notice, notice);
    }

    const std::size_t count = GetDetailedCount(m_People.size());
    view.isCrowd            = m_People.size() > count;
    if (!view.isCrowd)
        return;
    std::ranges::sort(m_People, std::greater(), &Person::notice);
    m_InDetail.clear();
    for (std::size_t i = 0; i < count; ++i)
        m_InDetail.push_back(m_People[i].root);
    view.inDetail = m_InDetail;
}
