/*
 * Fills the listed records, at every depth, with telling values, writes each as a graph, reads it
 * into a fresh instance and compares both as JSON. The filler reaches a record only through its
 * reflected fields, so a member without a FIELD would keep its default on both sides and pass that
 * comparison. For this reason the filler also collects the record types it meets, and after the
 * round trips their layouts are searched for gaps.
 */
#include "engine/reflection/Graph.h"
#include "engine/reflection/Json.h"

#include <gtest/gtest.h>
#include <set>

namespace
{
// The records that are saved as documents. What they contain is found through their fields.
constexpr std::string_view SavedRecords[] = { "UserProfile",
                                              "GameEntryPrefs",
                                              "InGameDataPrefs",
                                              "StatisticsPrefs",
                                              "_Stats_Pref_Test_",
                                              "TournamentPrefs",
                                              "_Tour_Prefs",
                                              "AuctionPrefs",
                                              "ChallengeProgress",
                                              "UserChallengePrefs",
                                              "LegendaryUserProgressionData",
                                              "QuizPrefs",
                                              "RankedUserModel",
                                              "RankedSelectedPlayers",
                                              "ToursSavedData",
                                              "StatsData",
                                              "MLUserData",
                                              "UserProgressIndicatorData",
                                              "HighlightsIndex",
                                              "HighlightsData",
                                              "HighlightBall" };

// Records with members that are left out on purpose.
const std::set<std::string> PartlySavedRecords = { "HighlightBall" };

// Gives every field at every depth a value that is neither its default nor its neighbour's, and visits every record.
class RecordFiller
{
public:
    // Optionals and lists are always filled and the depth has no limit, so a record must not
    // contain itself, not even through one of these.
    void Fill(const Type& type, void* value)
    {
        // Runs from 2 to 101: the first call gets 3, the 99th 101 and the 100th 2. Containers use
        // up a number too, and neighbours still differ.
        const int number = ++m_Count % 100 + 2;
        switch (type.GetKind())
        {
        case Type::Kind::Bool: type.WriteInteger(value, !type.ReadInteger(value)); break;
        case Type::Kind::Integer: type.WriteInteger(value, number); break;
        case Type::Kind::Enumeration: type.WriteInteger(value, type.GetEnumValues().back().value); break;
        // A half has an exact binary form, so 3.5 is the same number in a float and in a double.
        case Type::Kind::Real: EXPECT_TRUE(ReadJson(std::to_string(number + 0.5), type, value).empty()); break;
        case Type::Kind::Text: *static_cast<std::string*>(value) = "text " + std::to_string(number); break;
        case Type::Kind::Optional: Fill(*type.GetOptional().value, type.GetOptional().fill(value)); break;
        case Type::Kind::List:
            type.GetList().resize(value, 2);
            // Goes by the count that the list reports after the resize, so the index stays in
            // range.
            for (std::size_t i = 0; i < type.GetList().count(value); ++i)
                Fill(*type.GetList().element, type.GetList().at(value, i));
            break;
        case Type::Kind::Map:
        {
            // The key must have its value before it is inserted. The mapped value is then filled
            // in the place that insert returns.
            const std::shared_ptr<void> key = type.GetMap().key->Make();
            Fill(*type.GetMap().key, key.get());
            Fill(*type.GetMap().value, type.GetMap().insert(value, key.get()));
            break;
        }
        case Type::Kind::Record:
            records.insert(&type);
            for (const Field& field : type.GetFields())
                Fill(*field.type, field.In(value));
            break;
        default: break;
        }
    }

    // Holds a type once, however often it was met, nested records included.
    std::set<const Type*> records;

private:
    int m_Count = 0;
};

// Estimated from the lowest set bit of the size, up to the alignment of a pointer: 4 and 12 both
// give 4, and 32 gives 8 where pointers take 8 bytes. A record has the largest alignment among its
// fields.
std::size_t GetAlignment(const Type& type)
{
    std::size_t alignment = 1;
    if (type.GetKind() == Type::Kind::Record)
        for (const Field& field : type.GetFields())
            alignment = std::max(alignment, GetAlignment(*field.type));
    else
        alignment = std::min(type.GetSize() & ~(type.GetSize() - 1), alignof(void*));  // at most; its lowest bit
    return alignment;
}

// A member without a FIELD leaves a gap in the record that alignment doesn't explain. Only one that fits into padding escapes.
void ExpectEveryMemberReflected(const Type& record)
{
    std::vector<Field> fields(record.GetFields().begin(), record.GetFields().end());
    std::ranges::sort(fields, {}, &Field::offset);
    // Stands at the record's size, so that a gap behind the last field is found too, measured by
    // the alignment of the whole record.
    fields.push_back({ "its end", &record, record.GetSize() });

    std::size_t end = 0;
    for (const Field& field : fields)
    {
        // After a bool at 0, end is 1. An int at 4 passes, since 4 < 1 + 4, but an int at 8 fails,
        // since padding alone would have put it at 4.
        EXPECT_LT(field.offset, end + std::max<std::size_t>(GetAlignment(*field.type), 1))
            << record.GetName() << " has a member without a FIELD before " << field.name << ", which a save would lose.";
        end = field.offset + field.type->GetSize();
    }
}
}

TEST(SavedRecords, EveryRecordComesBackAsItWas)
{
    RecordFiller filler;
    for (const std::string_view name : SavedRecords)
    {
        SCOPED_TRACE(name);
        const Type* type = Type::Find(name);
        ASSERT_TRUE(type);
        // The second instance keeps its defaults until it is read, so a value that the graph loses
        // shows up as a difference.
        const std::shared_ptr<void> saved = type->Make(), loaded = type->Make();
        filler.Fill(*type, saved.get());
        EXPECT_EQ(ReadGraph(WriteGraph(*type, saved.get()).value(), *type, loaded.get()), std::nullopt);
        // Compared by another writer than the one that is tested.
        EXPECT_EQ(WriteJson(*type, loaded.get()), WriteJson(*type, saved.get()));
    }
    // Runs last, when the set is complete. Partly saved records skip only this check, not the
    // round trip.
    for (const Type* record : filler.records)
        if (!PartlySavedRecords.contains(record->GetName()))
            ExpectEveryMemberReflected(*record);
}
