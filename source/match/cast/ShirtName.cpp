#include "match/cast/ShirtName.h"

#include "data/tables/GameDataReader.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/SkinnedMeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

namespace
{
constexpr std::size_t LettersOfName = 10, LettersOfCountry = 3;

// `count` glyphs with the word in the middle.
std::string Center(std::string_view word, std::size_t count)
{
    std::string letters;
    for (const char letter : word.substr(0, count))
    {
        const char capital = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
        letters += (capital >= 'A' && capital <= 'Z') || capital == '-' ? capital : ' ';
    }
    for (bool isAtEnd = true; letters.size() < count; isAtEnd = !isAtEnd)
        letters.insert(isAtEnd ? letters.size() : 0, 1, ' ');
    return letters;
}

std::string_view GetShirtWord(std::string_view name)
{
    // The legend's shirt has his nickname.
    if (name.find("Elvane") != std::string_view::npos)
        return "VORREL";
    // "Parwiz Badghisi" becomes BADGHISI, K.Tarrow TARROW and A.B.Tarrow B TARROW.
    const std::size_t initial = name.find('.');
    return name.substr((initial != std::string_view::npos ? initial : name.rfind(' ')) + 1);
}

// One glyph for each piece of the mesh, in their order.
void ShowGlyphs(SkinnedMeshRenderer& text, const std::vector<std::string>& glyphs)
{
    if (!text.GetMesh())
        return;
    std::vector<Vector2> places;
    for (const std::string& glyph : glyphs)
        std::ranges::copy(GameDataReader::Instance().GetJerseyTextUVMapping(glyph), std::back_inserter(places));

    // Changes a copy, because other players' shirts use the same mesh.
    const std::shared_ptr<Mesh> own = text.GetMesh()->Copy();
    if (own->SetTexturePlaces(places))
        text.SetMesh(own);
}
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
    // The order of the pieces in the mesh.
    constexpr std::array<std::size_t, LettersOfName> LetterOrder{ 0, 9, 8, 7, 6, 5, 4, 3, 1, 2 };

    m_Name                      = name;
    m_Number                    = number;
    const bool           hasTwo = number > 9;
    SkinnedMeshRenderer* text   = Choose(hasTwo);
    if (!text)
        return;

    const std::string        letters = Center(GetShirtWord(m_Name), LettersOfName);
    std::vector<std::string> glyphs;
    for (const std::size_t letter : LetterOrder)
        glyphs.emplace_back(1, letters[letter]);
    if (hasTwo)
        glyphs.push_back("DR" + std::to_string(number % 10));
    glyphs.push_back((hasTwo ? "DL" : "S") + std::to_string(hasTwo ? number / 10 % 10 : number));
    ShowGlyphs(*text, glyphs);
}

void ShirtName::WriteCountry(SkinnedMeshRenderer& card, std::string_view abbreviation)
{
    std::vector<std::string> glyphs;
    for (const char letter : Center(abbreviation, LettersOfCountry))
        glyphs.emplace_back(1, letter);
    ShowGlyphs(card, glyphs);
}
