/*
 * Letters a shirt by changing the texture coordinates of a text mesh, so that each piece shows
 * another letter or digit. Write picks the child object for one or two digits, centres the name in
 * ten letters, gathers the coordinates in the order of the mesh's pieces and sets them on a copy
 * of the mesh.
 */
#include "presentation/cast/ShirtName.h"

#include "data/tables/GameDataReader.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/SkinnedMeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

namespace
{
constexpr std::size_t LettersOfName = 10;
}

REFLECT(ShirtName)
{
    Base<Component>();
    FIELD(m_Name);
    FIELD(m_Number);
}

void ShirtName::OnCreate()
{
    Write(m_Name, m_Number);
}

std::string ShirtName::Center(std::string_view name)
{
    std::string letters;
    for (const char letter : name.substr(0, LettersOfName))
    {
        const char capital = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
        letters += (capital >= 'A' && capital <= 'Z') || capital == '-' ? capital : ' ';
    }
    // Spaces go to the end and the front in turn, the end first: ROOT gets three on each side,
    // SMITH two before and three after.
    for (bool isAtEnd = true; letters.size() < LettersOfName; isAtEnd = !isAtEnd)
        letters.insert(isAtEnd ? letters.size() : 0, 1, ' ');
    return letters;
}

SkinnedMeshRenderer* ShirtName::Choose(bool hasTwoDigits) const
{
    GameObject* two = GetGameObject().GetChild(0);
    GameObject* one = GetGameObject().GetChild(1);
    if (!two || !one)
        return nullptr;
    two->SetActive(hasTwoDigits);
    one->SetActive(!hasTwoDigits);
    return (hasTwoDigits ? two : one)->Get<SkinnedMeshRenderer>();
}

void ShirtName::Write(std::string_view name, int number)
{
    // The order in which the pieces follow each other.
    constexpr std::array<std::size_t, LettersOfName> LetterOrder{ 0, 9, 8, 7, 6, 5, 4, 3, 1, 2 };

    m_Name                       = name;
    m_Number                     = number;
    const bool           hasTwo  = number > 9;
    SkinnedMeshRenderer* text    = Choose(hasTwo);
    const std::string    letters = Center(name);
    if (!text || !text->GetMesh())
        return;

    std::vector<Vector2> places;
    const auto           add = [&](std::string_view letter) {
        const std::vector<Vector2>& found = GameDataReader::Instance().GetJerseyTextUVMapping(letter);
        places.insert(places.end(), found.begin(), found.end());
    };
    // The places must follow the order of the mesh's pieces: the letters first, then the right
    // digit, then the left. 45 adds DR5 and DL4; 7 adds S7.
    for (const std::size_t letter : LetterOrder)
        add(std::string(1, letters[letter]));
    if (hasTwo)
        add("DR" + std::to_string(number % 10));
    add((hasTwo ? "DL" : "S") + std::to_string(hasTwo ? number / 10 % 10 : number));

    // A copy of his own: others wear the same pieces.
    const std::shared_ptr<Mesh> own = text->GetMesh()->Copy();
    // If the places can't be set, the piece keeps the mesh it had.
    if (own->SetTexturePlaces(places))
        text->SetMesh(own);
}
