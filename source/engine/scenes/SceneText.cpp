/*
 * Reads the text of a scene file into its used files, constants, parts and objects, without
 * looking up any name. The parser first cuts the text into lines with their indent and number,
 * then walks them with one shared position, which each reading method moves past the lines it has
 * used. SplitLine cuts a line into a head, fields and components; the indent decides which object
 * or component a line belongs to, with one recursive call for each nested object. Mistakes are
 * collected in the result and reading goes on.
 */
#include "engine/scenes/SceneText.h"

#include "engine/Words.h"
#include "engine/reflection/Nesting.h"
#include "engine/reflection/ValueText.h"

#include <cctype>
#include <fmt/format.h>

namespace
{
// A child needs a larger indent than its parent, so even with one space for each level, indents 0
// to 200 allow at most 201 nested objects.
constexpr std::size_t DeepestIndent = 200;  // in spaces, because each level is a recursive call

// The text is a view into the file's text, which must therefore outlive the parser.
struct Line
{
    std::size_t      indent = 0;
    std::string_view text;
    int              number = 0;
};

bool GetIsLetter(char c)
{
    // The cast is needed because a char may be negative, for example in UTF-8 text, and
    // std::isalpha is undefined for such values.
    return std::isalpha(static_cast<unsigned char>(c)) || c == '_';
}

bool GetIsNameLetter(char c)
{
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '.';
}

// A part of a line, which is cut where a field or component begins: Name is Part | size = 3 | + Text | text = Hello
struct LineSegment
{
    // The head is what stands before the first field or component. It is there even if empty, and
    // an empty head tells the parser that the line doesn't begin an object.
    enum class Kind { Head, Field, Component, Another };

    Kind             kind = Kind::Head;
    std::string_view name;  // of a field
    std::string_view text;
};

// The length of "name =" at this position; 0 if there is none.
std::size_t MeasureFieldStart(std::string_view text)
{
    std::size_t end = 0;
    if (text.empty() || !GetIsLetter(text[0]))
        return 0;
    while (end < text.size() && GetIsNameLetter(text[end]))
        ++end;
    while (end < text.size() && text[end] == ' ')
        ++end;
    // Includes the equals sign: "size = 3" gives 6 and "size=3" gives 5. A real start has at least
    // 2 characters, so 0 can't be mistaken for one.
    return end < text.size() && text[end] == '=' ? end + 1 : 0;
}

std::vector<LineSegment> SplitLine(std::string_view text)
{
    std::vector<LineSegment> segments(1);
    std::size_t              start = 0;
    // Writes to the last segment, so it must run before the next one is added.
    const auto               close = [&](std::size_t end) { segments.back().text = Trim(text.substr(start, end - start)); };

    Nesting nesting;
    for (std::size_t i = 0; i < text.size(); ++i)
    {
        const char c        = text[i];
        // Take stands first in the condition, so it is called for each character the loop visits,
        // not only at the start of words.
        const bool isAtWord = nesting.Take(c) && (i == 0 || text[i - 1] == ' ');
        if (!isAtWord)
            continue;

        // The blank tells a comment from a colour: "#FFC53D" stays part of the value, "# gold"
        // ends the line.
        if (c == '#' && (i + 1 == text.size() || text[i + 1] == ' '))
        {
            close(i);  // the rest is a comment
            return segments;
        }
        else if (const std::size_t length = MeasureFieldStart(text.substr(i)))
        {
            close(i);
            segments.push_back({ LineSegment::Kind::Field, Trim(text.substr(i, length - 1)), {} });
            start = i + length;
            // The loop's own step then lands on start. The characters jumped over are only name
            // letters, blanks and the equals sign, so Nesting misses no quote or bracket.
            i     = start - 1;
        }
        else if (c == '+')
        {
            const std::size_t signs = text.substr(i).starts_with("++") ? 2 : 1;
            const std::size_t name  = text.find_first_not_of(' ', i + signs);
            // A plus without a name after it, as in "+ 3", stays part of the text around it.
            if (name == std::string_view::npos || !GetIsLetter(text[name]))
                continue;
            close(i);
            segments.push_back({ signs == 2 ? LineSegment::Kind::Another : LineSegment::Kind::Component, {}, {} });
            start = name;
            i     = name - 1;
        }
    }
    close(text.size());
    return segments;
}

class SceneTextParser
{
public:
    SceneTextParser(std::string_view text, SceneText& result)
        : m_Result(result)
    {
        int number = 0;
        while (!text.empty())
        {
            const std::size_t      end  = std::min(text.find('\n'), text.size());
            const std::string_view line = text.substr(0, end);
            // The last line may have no line break, and removing more than the view holds would be
            // undefined.
            text.remove_prefix(std::min(end + 1, text.size()));
            ++number;

            const std::size_t indent = std::min(line.find_first_not_of(" \t\r"), line.size());
            if (line.substr(0, indent).find('\t') != std::string_view::npos)
                Report(number, "this line is indented with a tab. Use four blanks for each level.");
            // Blank lines and comment lines are dropped here, so they may have any indent without
            // ending an object. They were counted before, so the numbers still match the file.
            if (indent == line.size() || line[indent] == '#')
                continue;
            if (indent <= DeepestIndent)
                m_Lines.push_back({ indent, Trim(line), number });
            else
                Report(number, "this line is indented too deep. Give its object fewer parents.");
        }
    }

    void Run()
    {
        // Each branch has to move m_Next forward, or this loop would never end.
        while (m_Next < m_Lines.size())
        {
            const Line line = m_Lines[m_Next];
            if (line.text.starts_with("use "))
                ReadUse(line);
            else if (line.text.starts_with("set "))
                ReadConstant(line);
            else if (line.text.starts_with("part "))
                ReadPart(line);
            else if (std::vector<LineSegment> segments = SplitLine(line.text); segments.front().text.empty())
            {
                Report(line.number,
                       "only objects, and lines with use, set and part, may stand at the left edge. Begin with the "
                       "object that this belongs to.");
                ++m_Next;
            }
            else
                m_Result.objects.push_back(ReadObject(line, line.text));
        }
    }

private:
    void Report(int line, std::string text) { m_Result.problems.push_back({ line, std::move(text), m_Result.file }); }

    void ReadUse(const Line& line)
    {
        m_Result.used.push_back({ "", Unquote(SplitLine(line.text.substr(4)).front().text), line.number });
        ++m_Next;
    }

    void ReadConstant(const Line& line)
    {
        const std::vector<LineSegment> segments = SplitLine(Trim(line.text.substr(4)));
        // Fields are stored even after this report: "set Big Gold = 1" is reported because of Big,
        // yet Gold is kept.
        if (segments.size() < 2 || !segments.front().text.empty() || segments[1].kind != LineSegment::Kind::Field)
            Report(line.number, "a constant is written so: set Gold = #FFC53D");
        for (const LineSegment& segment : segments)
            if (segment.kind == LineSegment::Kind::Field)
                m_Result.constants.push_back({ std::string(segment.name), Unquote(segment.text), line.number });
        ++m_Next;
    }

    // part Name(parameters), then as for any object
    void ReadPart(const Line& line)
    {
        std::string_view  text    = Trim(line.text.substr(5));
        // The bracket must follow the name directly. In "Button is Box(3)" the blank comes first,
        // so the bracket is left to ReadHead as an argument of Box.
        const std::size_t nameEnd = std::min(text.find_first_of(" ("), text.size());
        ScenePart         part;
        std::string       rest(text);
        if (nameEnd < text.size() && text[nameEnd] == '(')
        {
            const std::size_t end = FindClosing(text, nameEnd);
            // In "label, size = 3", ReadArguments takes label for a value without a name. The loop
            // moves it into the name and leaves the text empty, while size keeps 3 as its default.
            part.parameters       = ReadArguments(text.substr(nameEnd + 1, end - nameEnd - 1), line.number);
            for (SceneField& parameter : part.parameters)
                if (parameter.name.empty())  // "label" without a value has no default
                    parameter.name = std::exchange(parameter.text, {});
            // "Button(label) is Box" becomes "Button is Box", which can be read like any object.
            // The limit keeps substr within the text if the closing bracket is missing.
            rest = std::string(text.substr(0, nameEnd)) + std::string(text.substr(std::min(end + 1, text.size())));
        }
        part.object = ReadObject(line, rest);
        m_Result.parts.push_back(std::move(part));
    }

    // Reads the object on this line, with all lines that are indented further.
    SceneObject ReadObject(const Line& line, std::string_view text)
    {
        SceneObject object;
        object.line                             = line.number;
        const std::vector<LineSegment> segments = SplitLine(text);
        ReadHead(object, segments.front().text);
        ReadRest(object, segments, line.number);
        // Moves past the object's own line first. The first line that isn't indented further ends
        // the object and is left for the caller; children needn't share the same indent.
        ++m_Next;
        while (m_Next < m_Lines.size() && m_Lines[m_Next].indent > line.indent)
            ReadInner(object);
        return object;
    }

    void ReadInner(SceneObject& object)
    {
        const Line                     line     = m_Lines[m_Next];
        const std::vector<LineSegment> segments = SplitLine(line.text);
        if (!segments.front().text.empty())
        {
            object.children.push_back(ReadObject(line, line.text));
            return;
        }

        ReadRest(object, segments, line.number);
        // If the line begins with a component, ReadRest has just added one, so components.back()
        // below exists and is the last one on this line.
        const bool isComponent = segments.size() > 1 && segments[1].kind != LineSegment::Kind::Field;
        for (++m_Next; m_Next < m_Lines.size() && m_Lines[m_Next].indent > line.indent; ++m_Next)
        {
            const std::vector<LineSegment> inner = SplitLine(m_Lines[m_Next].text);
            if (isComponent && inner.front().text.empty() && GetHasOnlyFields(inner))
                AddFields(object.components.back().fields, inner, m_Lines[m_Next].number);
            else
                Report(m_Lines[m_Next].number,
                       "only fields of the component above can stand here. Indent this line less, or write "
                       "FIELD = VALUE.");
        }
    }

    // Name is Part(arguments), Part
    void ReadHead(SceneObject& object, std::string_view text)
    {
        // A quoted name ends after its closing quote, at 11 in "Main Menu" with its quotes.
        // Without a closing quote, the whole text becomes the name.
        std::size_t end = text.starts_with('"') ? std::min(text.find('"', 1), text.size() - 1) + 1 : text.find(' ');
        end             = std::min(end, text.size());
        object.name     = Unquote(text.substr(0, end));
        text            = Trim(text.substr(end));
        if (text.empty())
            return;
        if (!text.starts_with("is "))
            return Report(object.line,
                          fmt::format("\"{}\" can't follow the name \"{}\". Write {} is PART, a field as FIELD = VALUE, "
                                      "and a name with blanks in quotes.",
                                      text, object.name, object.name));

        for (const std::string_view use : SplitAtCommas(text.substr(3)))
        {
            const std::size_t open = std::min(use.find('('), use.size());
            ScenePartUse      part{ .part = Unquote(Trim(use.substr(0, open))), .arguments = {} };
            if (open < use.size())
                part.arguments = ReadArguments(use.substr(open + 1, FindClosing(use, open) - open - 1), object.line);
            object.parts.push_back(std::move(part));
        }
    }

    void ReadRest(SceneObject& object, const std::vector<LineSegment>& segments, int line)
    {
        // Fields go to the object until a component appears, then to that component. The pointer
        // is set again after each new component, because adding one can move the others in memory.
        std::vector<SceneField>* fields = &object.fields;
        for (const LineSegment& segment : segments)
            if (segment.kind == LineSegment::Kind::Field)
                fields->push_back({ std::string(segment.name), Unquote(segment.text), line });
            else if (segment.kind != LineSegment::Kind::Head)
            {
                if (segment.text.find(' ') != std::string_view::npos)
                    Report(line, fmt::format("\"{}\" is no component. Write its fields as FIELD = VALUE.", segment.text));
                object.components.push_back({ std::string(segment.text.substr(0, segment.text.find(' '))),
                                              segment.kind == LineSegment::Kind::Another,
                                              {},
                                              line });
                fields = &object.components.back().fields;
            }
    }

    static bool GetHasOnlyFields(const std::vector<LineSegment>& segments)
    {
        return std::ranges::all_of(std::span(segments).subspan(1),
                                   [](const LineSegment& segment) { return segment.kind == LineSegment::Kind::Field; });
    }

    static void AddFields(std::vector<SceneField>& fields, const std::vector<LineSegment>& segments, int line)
    {
        for (const LineSegment& segment : std::span(segments).subspan(1))
            fields.push_back({ std::string(segment.name), Unquote(segment.text), line });
    }

    static std::size_t FindClosing(std::string_view text, std::size_t open)
    {
        // The position given must be that of the opening bracket; otherwise nothing would be open
        // after the first character and the search would end there.
        Nesting nesting;
        for (std::size_t i = open; i < text.size(); ++i)
        {
            nesting.Take(text[i]);
            if (!nesting.GetIsInside())
                return i;
        }
        return text.size();
    }

    // a, b = c
    static std::vector<SceneField> ReadArguments(std::string_view text, int line)
    {
        std::vector<SceneField> arguments;
        for (const std::string_view argument : SplitAtCommas(text))
        {
            // "b = c" gives 3, so the name is b and the value c. With 0 the name stays empty and
            // the whole piece is the value.
            const std::size_t nameLength = MeasureFieldStart(argument);
            const auto        name       = nameLength > 0 ? Trim(argument.substr(0, nameLength - 1)) : std::string_view();
            arguments.push_back({ std::string(name), Unquote(Trim(argument.substr(nameLength))), line });
        }
        return arguments;
    }

    SceneText&        m_Result;
    std::vector<Line> m_Lines;
    // The next line to read; lines before it are done.
    std::size_t       m_Next = 0;
};
}

std::shared_ptr<const SceneText> SceneText::Read(std::string_view text, std::string_view file)
{
    const auto result = std::make_shared<SceneText>();
    // Set before parsing, because each report copies the file name and the parser's constructor
    // can already report.
    result->file      = file;
    SceneTextParser(text, *result).Run();
    return result;
}
