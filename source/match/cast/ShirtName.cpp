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

SkinnedMeshRenderer* ShirtName::Choose(std::size_t digits) const
{
    GameObject* two = GetGameObject().GetChild(0);
    GameObject* one = GetGameObject().GetChild(1);
    if (!two || !one)
        return nullptr;
    two->SetActive(digits == 2);
    one->SetActive(digits == 1);
    return digits == 2 || digits == 1 ? (digits == 2 ? two : one)->Get<SkinnedMeshRenderer>() : nullptr;
}

void ShirtName::Write(std::string_view name, int number)
{
    m_Name   = name;
    m_Number = number;
    // A model that nobody has stepped into yet has a plain shirt.
    const bool isNobody = name.empty() && number == 0;
    WriteGlyphs(GetShirtWord(name), isNobody || number < 0 ? "" : std::to_string(number));
}

void ShirtName::WriteSample()
{
    WriteGlyphs("NAME", "00");
}

void ShirtName::WriteGlyphs(std::string_view word, const std::string& digits) const
{
    // The order of the pieces in the mesh.
    constexpr std::array<std::size_t, LettersOfName> LetterOrder{ 0, 9, 8, 7, 6, 5, 4, 3, 1, 2 };

    SkinnedMeshRenderer* text = Choose(digits.size());
    if (!text)
        return;

    const std::string        letters = Center(word, LettersOfName);
    std::vector<std::string> glyphs;
    for (const std::size_t letter : LetterOrder)
        glyphs.emplace_back(1, letters[letter]);
    if (digits.size() == 2)
        glyphs.push_back(std::string("DR") + digits[1]);
    glyphs.push_back((digits.size() == 2 ? "DL" : "S") + digits.substr(0, 1));
    ShowGlyphs(*text, glyphs);
}

void ShirtName::WriteCountry(SkinnedMeshRenderer& card, std::string_view abbreviation)
{
    std::vector<std::string> glyphs;
    for (const char letter : Center(abbreviation, LettersOfCountry))
        glyphs.emplace_back(1, letter);
    ShowGlyphs(card, glyphs);
}
