/*
 * Recolours the crowd once, at the start, in the colours of the two teams. A second picture of the
 * same size says how much of each pixel belongs to the home side and to the guests, and the pixel
 * is moved by the difference between the material's current team colour and the new one. Shading
 * and detail therefore survive, and the result replaces the texture on the material.
 */
#include "presentation/stadium/CrowdColors.h"

#include "core/defines/GameEntryPrefs.h"
#include "engine/Log.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "presentation/scoreboard/TeamSign.h"
#include "user/manager/GameManager.h"

REFLECT(CrowdColors)
{
    FIELD(m_Shares);
}

namespace
{
Vector3 GetChange(Color from, Color to)
{
    // Parts may be negative, where the new colour is darker than the old.
    return { to.red - from.red, to.green - from.green, to.blue - from.blue };
}
}

void CrowdColors::OnStart()
{
    const GameManager* game = GameManager::Instance();
    if (!game || !game->GetMatchSettings())
        return;
    const std::optional<Color> home   = GetTeamColor(game->GetMatchEntry().userTeam),
                               guests = GetTeamColor(game->GetMatchEntry().opponentTeam);
    // Both colours are needed; with only one known, the crowd stays as it is.
    if (home && guests)
        Dress(*home, *guests);
}

void CrowdColors::Dress(Color home, Color guests)
{
    Drawable*                      crowd   = GetComponent<Drawable>();
    Material*                      look    = crowd ? crowd->GetMaterial() : nullptr;
    const std::shared_ptr<Texture> texture = look ? look->GetTexture("_BaseMap") : nullptr;
    const std::optional<ImageData> shares  = ReadPicture(Resources::Get().ReadBytes(m_Shares).value_or(Bytes()));
    // The sizes must be equal, because the loop below uses one offset for both pictures.
    if (!texture || !shares || shares->width != texture->GetWidth() || shares->height != texture->GetHeight())
        return Log::Error("The picture " + m_Shares + " doesn't fit the crowd. It keeps the colours of the ground.");

    const Vector3 homeChange   = GetChange(look->GetColor("_HomeColor"), home);
    const Vector3 guestsChange = GetChange(look->GetColor("_GuestsColor"), guests);
    ImageData     image        = texture->Read();
    // Four bytes make a pixel. The red byte of the shares belongs to the home side, the green one
    // to the guests.
    for (std::size_t at = 0; at < image.pixels.size(); at += 4)
    {
        const float ofHome = shares->pixels[at], ofGuests = shares->pixels[at + 1];
        // Pixels of neither side, such as seats or skin, keep their colour exactly.
        if (ofHome + ofGuests == 0)
            continue;
        // Shares run from 0 to 255, so the product is already in steps of a byte: a change of 0.5
        // with a share of 200 adds 100. Mixed pixels get both parts.
        const Vector3 change = homeChange * ofHome + guestsChange * ofGuests;
        for (int channel = 0; channel < 3; ++channel)
        {
            std::uint8_t& value = image.pixels[at + static_cast<std::size_t>(channel)];
            // Clamped before the cast, since a float outside the range of a byte has no defined
            // result. The fourth byte, alpha, isn't touched.
            value               = static_cast<std::uint8_t>(std::clamp(value + change[channel], 0.0f, 255.0f));
        }
    }
    look->SetTexture("_BaseMap", std::make_shared<Texture>(std::move(image)));
}
