/*
 * Wraps a player's card with a tap, which opens the player, and a hold, which passes him to the
 * PlayerManagementView above it. While the hold lasts, ShowHold fills a coloured panel; when it
 * completes, OnHold clears the panel and shakes the card. Before the first Show there is no
 * player, and taps and holds lead nowhere.
 */
#include "online/team/SquadCard.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/team/PlayerManagementView.h"
#include "ui/SceneParts.h"
#include "ui/widgets/TapAndHoldButton.h"

REFLECT(SquadCard)
{
    FIELD(m_Card);
    FIELD(m_Hold);
    FIELD(m_HoldPanel);
    FIELD(m_HoldText);
    METHOD(OnTap);
}

void SquadCard::OnCreate()
{
    m_Hold.Get()->onTapandHoldClick       = [this] { OnHold(); };
    m_Hold.Get()->onTapandHoldClickUpdate = [this](float part) { ShowHold(part); };
}

void SquadCard::Show(const RankedPlayerDatum& player, const RankedCard::Marks& marks)
{
    // Compared before the fields are overwritten. The frame fades in only if the same player goes
    // from outside the eleven to inside; a card reused for another player doesn't fade.
    const bool hasJoined = m_Player == &player && marks.isInEleven && !m_IsInEleven;
    m_Player             = &player;
    m_IsInEleven         = marks.isInEleven;
    m_Card.Get()->Show(player, marks);
    if (hasJoined)
        FadeFrameIn();
}

void SquadCard::FadeFrameIn()
{
    constexpr float Seconds = 0.75f;

    Image& frame = *GetGameObject().FindPath("Chosen")->Get<Image>();
    // The tween starts from the present colour, so the frame must be transparent first.
    frame.SetColor({ 1, 1, 1, 0 });
    Tweens::Get().Start({ frame, &Image::GetColor, &Image::SetColor, Color(1), Seconds });
}

void SquadCard::OnTap()
{
    if (m_Player)
        GetGameObject().GetInParents<PlayerManagementView>()->ShowPlayer(*m_Player);
}

void SquadCard::OnHold()
{
    ShowHold(0);
    Shake();
    if (m_Player)
        GetGameObject().GetInParents<PlayerManagementView>()->PlayerClickHandler(*m_Player);
}

void SquadCard::ShowHold(float part)
{
    constexpr Color Adding{ 0.18f, 0.72f, 0.45f, 0.9f }, Removing{ 0.85f, 0.22f, 0.20f, 0.9f };

    if (!m_Player)
        return;
    m_HoldPanel.Get()->GetGameObject().SetActive(part > 0);
    m_HoldPanel.Get()->SetColor(m_IsInEleven ? Removing : Adding);
    m_HoldPanel.Get()->SetFillAmount(part);
    SetWords(m_HoldText, m_IsInEleven ? "Removing from squad..." : "Adding to squad...");
}

void SquadCard::Shake()
{
    constexpr int   Times   = 8;
    // Eight swings of about 0.094 seconds take 0.75 seconds together.
    constexpr float Degrees = 3, Seconds = 0.75f / Times;

    // Two shakes at once would both set the rotation. The new one starts from a fixed 0, so a tilt
    // left by the stopped one isn't taken as the resting position.
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start([] { return 0.0f; }, Degrees, Seconds,
                        [this](float turn) { GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, turn })); },
                        { .loops = Times, .loop = TweenOptions::Loop::BackAndForth, .target = this, .group = this });
}
