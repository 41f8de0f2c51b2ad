/*
 * Turns text from scene files into values in memory, guided by the Type of the target.
 * ReadValueText chooses a reader by kind, and the readers for records, lists and optionals call it
 * again for their parts. Text that starts with a brace or square bracket goes to ReadJson instead,
 * unless the target is itself a text. A false result doesn't undo anything: a record or list may
 * already hold some of the new values.
 */
#include "engine/reflection/ValueText.h"

#include "engine/Math.h"
#include "engine/Words.h"
#include "engine/reflection/Assign.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Nesting.h"

namespace
{
bool ReadBool(void* value, std::string_view text)
{
    const bool isTrue  = GetIsSameWord(text, "true") || GetIsSameWord(text, "yes") || GetIsSameWord(text, "on");
    const bool isFalse = GetIsSameWord(text, "false") || GetIsSameWord(text, "no") || GetIsSameWord(text, "off");
    // An unknown word leaves the old value as it was.
    if (isTrue || isFalse)
        *static_cast<bool*>(value) = isTrue;
    return isTrue || isFalse;
}

bool ReadEnumeration(const Type& type, void* value, std::string_view text)
{
    // AssignText comes first; the names are compared with GetIsSameWord only if it refuses the
    // text.
    if (AssignText(type, value, text))
        return true;
    for (const EnumValue& one : type.GetEnumValues())
        if (GetIsSameWord(one.name, text))
            return AssignInteger(type, value, one.value);
    return false;
}

std::vector<std::string_view> SplitAtBlanks(std::string_view text)
{
    std::vector<std::string_view> parts;
    // Blanks and commas both separate, and a run of them leaves no empty parts: "1 , 2" gives "1",
    // then a rest of ", 2" whose comma is dropped at end = 0, then "2". SplitAtCommas does keep
    // empty parts.
    for (std::string_view rest = Trim(text); !rest.empty(); rest = Trim(rest))
    {
        const std::size_t end = std::min(rest.find_first_of(" \t,"), rest.size());
        if (end > 0)
            parts.push_back(rest.substr(0, end));
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return parts;
}

bool ReadRecord(const Type& type, void* value, std::string_view text, const AssetLoader& load)
{
    if (AssignText(type, value, text))
        return true;

    const std::vector<std::string_view> parts  = SplitAtBlanks(text);
    const std::span<const Field>        fields = type.GetFields();
    // Three numbers for a rotation are angles in degrees, read as a Vector3 and then converted.
    // Any other count follows the general rule below.
    if (&type == &Type::Of<Quaternion>() && parts.size() == 3)
    {
        Vector3    degrees = Zero;
        const bool isRead  = ReadRecord(Type::Of<Vector3>(), &degrees, text, load);
        if (isRead)
            *static_cast<Quaternion*>(value) = FromEulerDegrees(degrees);
        return isRead;
    }

    // One number is used for all fields: scale = 2.
    if (parts.empty() || (parts.size() != 1 && parts.size() != fields.size()))
        return false;
    for (std::size_t i = 0; i < fields.size(); ++i)
        if (!ReadValueText(*fields[i].type, fields[i].In(value), parts[parts.size() == 1 ? 0 : i], load))
            return false;
    return true;
}

bool ReadList(const Type& type, void* value, std::string_view text, const AssetLoader& load)
{
    const ListAccess& list    = type.GetList();
    const Type::Kind  element = list.element->GetKind();
    // Numbers and bools contain no blanks, so "1 2 3" is a list of three. Other elements may
    // contain them and need commas: "0 1 0, 1 0 0" is two vectors.
    const bool        isWord  = element == Type::Kind::Integer || element == Type::Kind::Real || element == Type::Kind::Bool;
    const auto        parts   = isWord ? SplitAtBlanks(text) : SplitAtCommas(text);
    // A list of fixed length can't be resized, so the text must have exactly as many parts as it
    // has elements. Empty text has no parts and empties a list that can be resized.
    if (!list.resize(value, parts.size()) && parts.size() != list.count(value))
        return false;
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (!ReadValueText(*list.element, list.at(value, i), Unquote(parts[i]), load))
            return false;
    return true;
}

bool ReadAsset(const Type& type, void* value, std::string_view text, const AssetLoader& load)
{
    // Without a loader the pointer is emptied as for "none"; calling an empty std::function would
    // throw.
    std::shared_ptr<void> asset = text == "none" || !load ? nullptr : load(type.GetShared().index, text);
    type.GetShared().set(value, std::move(asset));
    return true;  // the loader reports missing files
}

bool ReadOptional(const Type& type, void* value, std::string_view text, const AssetLoader& load)
{
    const OptionalAccess& optional = type.GetOptional();
    // The word "none" is taken before the inner type sees it, so an optional text can't get that
    // value in this form. If the inner value can't be read, the optional stays filled.
    if (text != "none")
        return ReadValueText(*optional.value, optional.fill(value), text, load);
    optional.clear(value);
    return true;
}
}

bool ReadValueText(const Type& type, void* value, std::string_view text, const AssetLoader& load)
{
    const Type::Kind kind = type.GetKind();
    // ReadJson returns the problems it found, so an empty result means success.
    if (kind != Type::Kind::Text && (text.starts_with('{') || text.starts_with('[')))
        return ReadJson(text, type, value).empty();

    switch (kind)
    {
    case Type::Kind::Bool: return ReadBool(value, text);
    case Type::Kind::Text: return AssignText(type, value, text);
    case Type::Kind::Enumeration: return ReadEnumeration(type, value, text);
    case Type::Kind::Record: return ReadRecord(type, value, text, load);
    case Type::Kind::List: return ReadList(type, value, text, load);
    case Type::Kind::Optional: return ReadOptional(type, value, text, load);
    case Type::Kind::Shared: return ReadAsset(type, value, text, load);
    case Type::Kind::Integer:
    {
        const std::optional<std::int64_t> number = ReadNumber<std::int64_t>(text);
        return number && AssignInteger(type, value, *number);
    }
    case Type::Kind::Real:
    {
        const std::optional<double> number = ReadNumber<double>(text);
        // Infinity and NaN are refused here, whatever ReadNumber accepts.
        return number && std::isfinite(*number) && AssignReal(type, value, *number);
    }
    // Maps, references, listeners and Any have no plain form; only the JSON branch above can read
    // them.
    default: return false;
    }
}

std::vector<std::string_view> SplitAtCommas(std::string_view text)
{
    std::vector<std::string_view> parts;
    // Without this, empty text would give one empty part instead of none.
    if (Trim(text).empty())
        return parts;

    std::size_t start = 0;
    Nesting     nesting;
    for (std::size_t i = 0; i < text.size(); ++i)
        if (nesting.Take(text[i]) && text[i] == ',')
        {
            parts.push_back(Trim(text.substr(start, i - start)));
            start = i + 1;
        }
    parts.push_back(Trim(text.substr(start)));
    return parts;
}

std::string Unquote(std::string_view text)
{
    if (text.size() < 2 || text.front() != '"' || text.back() != '"')
        return std::string(text);

    std::string plain;
    for (std::size_t i = 1; i + 1 < text.size(); ++i)
    {
        if (text[i] == '"')  // two texts in quotes, not one
            return std::string(text);
        // The last character is the closing quote and must not be used up by a backslash, hence i
        // + 2. The increment skips the escaped character, so an escaped quote doesn't reach the
        // check above. Other letters stand for themselves.
        if (text[i] == '\\' && i + 2 < text.size())
            plain += text[++i] == 'n' ? '\n' : text[i];
        else
            plain += text[i];
    }
    return plain;
}
