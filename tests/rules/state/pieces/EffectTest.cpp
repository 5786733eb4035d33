/*
 * Checks how an effect answers for a kind that it has, has twice or lacks, and how an instance of
 * an effect reckons with its stacks and survives being written and read. Rows of JSON text become
 * records through one helper, as they would from data.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/data/Json.h"
#include "rules/state/pieces/Effect.h"
#include "rules/state/pieces/EffectInstance.h"

namespace quill {
namespace {

// The text must hold a JSON object, as the result of get_object is used unchecked.
template <class Record>
Record loaded(const std::string& row) {
    Record record;
    record.load(platform::parseJson(row)->get_object());
    return record;
}

TEST(Effect, AnswersForEachKindAlsoBeyondItsLists) {
    const auto effect = loaded<Effect>(
        R"({"effect":["armor","aura","dot","armor"],"value":["2","lost_heart"],"duration":[0,3,"x"],
            "stack":[4],"charges":[0,-2],"expireTurnEndForTarget":"TRUE"})");
    // A kind's first place in the effect list picks its entry in the others. Armor is first and
    // fourth but answers from the first: value 2, stack 4, and a duration of 0 that counts as 1.
    // Dot is third, where there is no value, stack or charge left and the duration is no number,
    // so it gets "", 0, 1, 1 and -1. Thorns isn't listed and has duration and stack 0.
    const struct {
        const char* kind;
        const char* text;
        double number;
        int duration, stack, charges;
    } rows[] = {
        {"armor", "2", 2, 1, 4, 0},
        {"aura", "lost_heart", NAN, 3, 1, -2},
        {"dot", "", 0, 1, 1, -1},
        {"thorns", "", 0, 0, 0, -1},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.kind);
        EXPECT_EQ(effect.getValueAsString(row.kind), row.text);
        const double number = effect.getValueAsNumber(row.kind);
        // NAN isn't equal to itself, so it needs a test of its own.
        EXPECT_TRUE(std::isnan(row.number) ? std::isnan(number) : number == row.number);
        EXPECT_EQ(effect.getDuration(row.kind), row.duration);
        EXPECT_EQ(effect.getStack(row.kind), row.stack);
        EXPECT_EQ(effect.getCharges(row.kind), row.charges);
    }
    EXPECT_TRUE(effect.expireTurnEndForTarget);
}

TEST(EffectInstance, CountsEachStackWhileItLasts) {
    // Three stacks of 0.5 add up to 1.5 and multiply to 0.5 * 0.5 * 0.5 = 0.125.
    const EffectInstance half("shell", "damageTakenPhysical", 0.5, "0.5", 2, 3);
    EXPECT_EQ(half.totalValue(), 1.5);
    EXPECT_EQ(half.multiValue(), 0.125);
    EffectInstance over = half.clone();
    over.duration = 0;
    // Once its time is over it changes nothing: 0 for a sum and 1 for a product.
    EXPECT_EQ(over.totalValue(), 0);
    EXPECT_EQ(over.multiValue(), 1);
    EXPECT_FALSE(over.isLive());
    // A copy never holds 0 in either field.
    EXPECT_EQ(over.clone().duration, 1);
    EXPECT_EQ(EffectInstance("a", "b", 1, "1", -1, -2).multiValue(), 1);
    // A negative stack divides: 4 to the power of -2 is 1/16.
    EXPECT_EQ(EffectInstance("a", "b", 4, "4", 1, -2).multiValue(), 1.0 / 16);
}

TEST(EffectInstance, ReadsBackWhatWasWritten) {
    const struct {
        const char* name;
        const char* data;
        const char* text;
        double value;
    } rows[] = {
        {"a number", R"({"value":3})", "3", 3},
        {"a text", R"({"value":"fireball"})", "fireball", NAN},
        {"both", R"({"value":2.5,"stringValue":"x"})", "x", 2.5},
        {"a number as text", R"({"value":"much","stringValue":"5"})", "5", NAN},
        {"no text", R"({"value":3,"stringValue":null})", "", 3},
        {"neither", "{}", "", 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        auto instance = loaded<EffectInstance>(row.data);
        // The first round checks what was read from the row, the second what came back from its
        // own saved form, NAN included.
        for (int round = 0; round < 2; ++round) {
            EXPECT_EQ(instance.stringValue, row.text);
            EXPECT_TRUE(std::isnan(row.value) ? std::isnan(instance.value)
                                              : instance.value == row.value);
            // A row that names neither gets duration 1 and stack 1, and 1 * 10 + 1 is 11.
            EXPECT_EQ(instance.duration * 10 + instance.stack, 11);
            instance = loaded<EffectInstance>(platform::writeJson(instance.save()));
        }
    }
}

}  // namespace
}  // namespace quill
