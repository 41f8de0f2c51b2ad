#pragma once

#include "engine/Listeners.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/text/TextLayout.h"

#include <string>

// Text on a canvas, in Latin and Devanagari, with the tags of TextFormat. It is set in English, and shown in the player's
// language if there is a translation.
class Text final : public Graphic
{
public:
    enum class Align { Left, Center, Right };
    enum class VerticalAlign { Top, Middle, Bottom };
    enum class Overflow {
        Spill,
        Ellipsis,  // "Syncing game fi..."
        Shrink,    // to fit, but not below the smallest size
    };

    const std::string& GetText() const { return m_Text; }
    std::string        GetWords() const;  // without tags
    void               SetText(std::string_view text);
    // For names and messages from outside: tags in them are shown as text.
    void               SetPlainText(std::string_view text);
    // Shows the text of a term, and updates it when the language changes.
    void               SetTerm(std::string_view term);

    float GetSize() const { return m_Size; }
    void  SetSize(float size);
    void  SetShadow(const Color& color, Vector2 offset);      // y down
    float GetOutlineWidth() const { return m_OutlineWidth; }  // 0: none
    void  SetOutline(const Color& color, float width);

    // Only shows the first characters, for texts that appear letter by letter. None: all.
    void        SetVisibleCharacters(std::optional<int> count);
    std::size_t GetCharacterCount();  // without tags, in the current layout

    // The layout for the current size of the rect.
    const TextLayout& Lay();

    Vector2 Measure(float width) override;

    // Called for every text that changes.
    static Listeners<Text*>& OnAnyChanged();

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;
    void OnEnable() override;

private:
    REFLECTED(Text);
    friend class InputField;
    friend class Language;

    void              OnTextChanged();
    void              TakeTerm();
    void              OnLanguageChanged();
    void              LayOut(const TextFormat& format);
    const TextLayout& LayFor(Vector2 size);
    TextFormat        MakeFormat(float width) const;
    Color             FindColor(const TextLayout::Letter& letter) const;
    float             FindLineStart(const TextLayout::Line& line, float width) const;

    std::string        m_Text;
    std::string        m_Term;
    float              m_Size          = 32;
    float              m_SmallestSize  = 20;
    FontStyle          m_Style         = FontStyle::Regular;
    Align              m_Align         = Align::Left;
    VerticalAlign      m_VerticalAlign = VerticalAlign::Middle;
    Overflow           m_Overflow      = Overflow::Spill;
    bool               m_Wraps         = false;
    bool               m_HasTags       = true;
    bool               m_IsUpper       = false;
    float              m_LetterSpacing = 0;
    float              m_LineHeight    = 1.15f;
    Color              m_OutlineColor{ 0, 0, 0, 1 };
    float              m_OutlineWidth = 0;
    Color              m_ShadowColor{ 0, 0, 0, 0 };
    Vector2            m_ShadowOffset{ 0, 2 };
    std::optional<int> m_VisibleCharacters;

    // The last layout, and its size.
    TextLayout m_Layout;
    Vector2    m_LaidSize{ -1, -1 };
    bool       m_IsOld = true;

    Vector2 m_Measured{ 0, 0 };
    float   m_MeasuredWidth = -1;
};
