/*
 * Writes functions, surfaces and constants to stored data, reads them back and compares what they
 * evaluate to, then does the same with damaged data. Restore makes the round trip in memory and
 * creates the object from its stored type, while Store and Load go through XML text, which Replace
 * can damage in between. The damage tests record what a failed read leaves behind: an emptied
 * operation, default operands, or a value or table that stays as it was.
 */
#include "Korvo/Math/CBinaryFunctionComposition.h"
#include "Korvo/Math/CBinaryFunctionProxy.h"
#include "Korvo/Math/CBinaryFunctionsCombination.h"
#include "Korvo/Math/CConstantBinaryFunction.h"
#include "Korvo/Math/CConstantComposition.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/CConstantsCombination.h"
#include "Korvo/Math/CFunctionProxy.h"
#include "Korvo/Math/CFunctionsCombination.h"
#include "Korvo/Math/CFunctionsComposition.h"
#include "Korvo/Math/TCircularLUTFunction.h"
#include "Korvo/Math/TFunctionsOperation.h"
#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/Serialization/CTypeSerializer.h"
#include "Korvo/Serialization/CXmlDataObject.h"
#include "Korvo/Serialization/TRuntimeDeSerializer.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

using namespace Korvo::Math;
using namespace Korvo::Math::FunctionsLibrary;
using Korvo::Serialization::CMemDataObject;
using Korvo::Serialization::CXmlDataObject;

namespace {

// The object as it comes back from stored data.
template <class I>
std::unique_ptr<I> Restore(const I& object) {
    // The data holds the type along with the content, so the reader can create the right class
    // knowing nothing but I. The unique_ptr then takes over the object that the reader made.
    // EXPECT is used because ASSERT cannot stand in a function that returns a value.
    CMemDataObject stored;
    EXPECT_TRUE(Korvo::Serialization::CTypeSerializer(&object).Serialize(stored));
    Korvo::Serialization::TRuntimeDeSerializer<I> reader;
    EXPECT_TRUE(reader.DeSerialize(stored));
    return std::unique_ptr<I>(reader.Get());
}

// Returns a clone because the objects built below take over their operands, and the shared
// instance must not be deleted with them.
template <float (*F)(float, float)>
IBinaryFunction* Binary() {
    return TBinaryFunction<F>::Instance().Clone();
}
template <float (*F)(float)>
IFunction* Unary() {
    return TFunction<F>::Instance().Clone();
}

TEST(StoredFunctions, ComeBackWithAllTheirOperands) {
    // x * x - (-x + 2)
    auto* inner = new TFunctionsOperation<Sum>(true);
    // Slot 1 stays null on purpose. The sum skips it, before and after storing: at x = 3 the inner
    // part is -3 + 2 = -1, and the whole is 9 - -1 = 10.
    inner->SetCount(3);
    inner->SetFunction(0, Unary<Negate>());
    inner->SetFunction(2, new CConstantFunction(2));
    const CFunctionsCombination curve(Unary<Square>(), inner, Binary<Difference>(), true);
    EXPECT_EQ(Restore<IFunction>(curve)->Evaluate(3), 10);

    // |x - y| + 0.5
    const CBinaryFunctionsCombination surface(
        new CBinaryFunctionComposition(true, Unary<Abs>(), Binary<Difference>()),
        new CConstantBinaryFunction(0.5f), Binary<Sum>(), true);
    EXPECT_EQ(Restore<IBinaryFunction>(surface)->Evaluate(1, 4), 3.5f);

    const CConstantsCombination constant(new CConstantComposition(Unary<Negate>(), new CConstant(3)),
                                         new CConstant(4), Binary<Product>(), true);
    EXPECT_EQ(Restore<IConstant>(constant)->GetValue(), -12);

    CFunctionProxy proxy;
    proxy.SetTarget(Unary<Square>(), true);
    EXPECT_EQ(Restore<IFunction>(proxy)->Evaluate(3), 9);
    CBinaryFunctionProxy binaryProxy;
    binaryProxy.SetTarget(Binary<Max>(), true);
    EXPECT_EQ(Restore<IBinaryFunction>(binaryProxy)->Evaluate(3, 4), 4);

    TLUTFunction<CSplineTable> table;
    const float samples[] = {0, 1, 0, -2};
    table.GetTable().SetMax(3);
    table.GetTable().SetValues(samples, 4);
    // The range runs past both ends of the table, from -1 to 4.75 around bounds of 0 and 3, and
    // the comparison is exact: storing must not round a sample or a bound.
    for (float x = -1; x < 5; x += 0.25f)
        EXPECT_EQ(Restore<IFunction>(table)->Evaluate(x), table.Evaluate(x));
}

std::string Store(const Korvo::Serialization::ISerialize& object) {
    CXmlDataObject document("f");
    EXPECT_TRUE(object.Serialize(document));
    char* bytes = nullptr;
    EXPECT_TRUE(document.SaveToString(bytes));
    const std::string text = bytes;
    delete[] bytes;
    // Cuts off whatever the writer puts before the root element, so that the text can be compared
    // as a whole.
    return text.substr(text.find("<f>"));
}

bool Load(Korvo::Serialization::IDeSerialize& object, const std::string& text) {
    CXmlDataObject document("f");
    EXPECT_TRUE(document.LoadFromBuffer(text.c_str(), static_cast<int>(text.size())));
    // Text that does not parse fails the test by itself, so a result of false means that the
    // object refused well-formed data.
    return object.DeSerialize(document);
}

std::string Replace(std::string text, const std::string& from, const std::string& to) {
    const std::size_t position = text.find(from);
    // Without this check a misspelled pattern could pass for damage. Just the first match is
    // replaced, so a tag pair takes two calls.
    EXPECT_NE(position, std::string::npos) << from << " in " << text;
    return text.replace(position, from.size(), to);
}

TEST(StoredFunctions, OperationIsReadWholeOrNotAtAll) {
    TFunctionsOperation<Sum> operation(true);
    operation.SetCount(3);
    operation.SetFunction(0, Unary<Identity>());
    operation.SetFunction(2, new CConstantFunction(2.5f));
    const std::string stored = Store(operation);
    EXPECT_EQ(
        stored,
        "<f><functions><itemCount>3</itemCount>"
        "<item0><isNull>0</isNull><type>{83A9F6B1-2360-44f2-9EA2-C0A75A47A554}</type><content /></item0>"
        "<item1><isNull>1</isNull></item1>"
        "<item2><isNull>0</isNull><type>{72E2E475-5248-41cb-BBE2-9E1F1E4BAF30}</type>"
        "<content><value>2.5</value></content></item2></functions></f>");

    TFunctionsOperation<Sum> read;
    EXPECT_TRUE(Load(read, stored));
    EXPECT_EQ(read.GetCount(), 3);
    EXPECT_EQ(read.Evaluate(1), 3.5f);

    // In order: a count far beyond the items present, a negative count, an identifier in the wrong
    // case, an operand without content, a value under another name, and a list under another name.
    // One bad operand is enough to refuse the whole operation.
    const char* damages[][2] = {{"Count>3<", "Count>2000000000<"},
                                {"Count>3<", "Count>-1<"},
                                {"{72E2E475", "{72e2e475"},
                                {"<content />", ""},
                                {"value", "other"},
                                {"functions>", "function>"}};
    for (const auto& damage : damages) {
        std::string damaged = Replace(stored, damage[0], damage[1]);
        // These two name an element, so the closing tag has to change as well, or the text would
        // no longer parse and the object would not be reached.
        if (std::string(damage[0]) == "functions>" || std::string(damage[0]) == "value")
            damaged = Replace(damaged, std::string("/") + damage[0], std::string("/") + damage[1]);
        // Gives the operation a slot again, so that the count of 0 below comes from this failed
        // read and not from the one before.
        read.SetCount(1);
        EXPECT_FALSE(Load(read, damaged)) << damaged;
        EXPECT_EQ(read.GetCount(), 0);
    }
}

// Missing, unknown and null operands turn into defaults: the object stays complete.
TEST(StoredFunctions, DefaultsReplaceWhatIsMissing) {
    const std::string square =
        "<isNull>0</isNull><type>{F31A0DDB-1670-420a-AA0B-4AED41271DBC}</type><content />";

    CFunctionsCombination combination(Unary<Negate>(), Unary<Negate>(), Binary<Sum>(), true);
    EXPECT_FALSE(Load(combination, "<f><func1>" + square + "</func1></f>"));
    // The missing second operand becomes x and the missing operator the average: (9 + 3) / 2 = 6.
    // The read still returns false to report the gaps.
    EXPECT_EQ(combination.Evaluate(3), 6); // the average of x * x and x
    EXPECT_FALSE(Load(combination, "<f><func1><isNull>1</isNull></func1><func2>" + square + "</func2></f>"));
    EXPECT_EQ(combination.Evaluate(3), 6);

    CBinaryFunctionsCombination surface;
    EXPECT_FALSE(Load(surface, "<f />"));
    EXPECT_EQ(surface.Evaluate(1, 2), 1.5f);
    CConstantsCombination constants(new CConstant(1), new CConstant(2), Binary<Sum>(), true);
    EXPECT_FALSE(Load(constants, "<f />"));
    EXPECT_EQ(constants.GetValue(), 0);
    CBinaryFunctionComposition composition;
    EXPECT_FALSE(Load(composition, "<f><function>" + square + "</function></f>"));
    // The missing inner function becomes the average, (2 + 4) / 2 = 3, which the stored square
    // turns into 9.
    EXPECT_EQ(composition.Evaluate(2, 4), 9);
    CConstantComposition constant(Unary<Cos>(), new CConstant(1));
    EXPECT_FALSE(Load(constant, "<f />"));
    // Both parts are replaced: had the cosine stayed with a default constant of 0, the result
    // would be 1.
    EXPECT_EQ(constant.GetValue(), 0);
    CFunctionProxy proxy;
    EXPECT_TRUE(Load(proxy, "<f><value>" + square + "</value></f>"));
    EXPECT_EQ(proxy.Evaluate(3), 9);
    EXPECT_FALSE(Load(proxy, "<f><value>5</value></f>"));
    // A value without a type resets the proxy to x; the square from the read before does not
    // survive.
    EXPECT_EQ(proxy.Evaluate(3), 3);
    CConstantFunction flat(2.5f);
    EXPECT_FALSE(Load(flat, "<f />"));
    // A constant function is different: a failed read leaves its value alone.
    EXPECT_EQ(flat.GetValue(), 2.5f);
}

// Stores the samples 0, 10, 20 and so on from a lower bound of 0. With max = count - 1 they lie
// one unit apart, so a table of three reads 15 at 1.5.
template <class T>
std::string StoreTable(int count, float max) {
    T function;
    std::vector<float> samples;
    for (int i = 0; i < count; ++i)
        samples.push_back(10.0f * static_cast<float>(i));
    function.GetTable().SetMax(max);
    function.GetTable().SetValues(samples.data(), count);
    return Store(function);
}

TEST(StoredFunctions, TableIgnoresABlockThatDoesNotFitItsCount) {
    const std::string stored = StoreTable<TLUTFunction<CLinearTable>>(3, 2);
    TLUTFunction<CLinearTable> function;
    ASSERT_TRUE(Load(function, stored));
    EXPECT_EQ(function.Evaluate(1.5f), 15);
    // A count that contradicts the block leaves the earlier samples in place, yet the read
    // succeeds. 1073741827 is 2^30 + 3: times 4 bytes it is 2^32 + 12, which wraps in 32 bits to
    // the 12 bytes of the three real samples, so a size check in 32 bits would let it pass.
    for (const char* count : {"4", "-1", "1073741827", "0"}) {
        const std::string damaged =
            Replace(stored, "<valuesCount>3<", std::string("<valuesCount>") + count + "<");
        EXPECT_TRUE(Load(function, damaged)) << count;
        EXPECT_EQ(function.Evaluate(1.5f), 15) << count;
        TLUTFunction<CLinearTable> fresh;
        EXPECT_TRUE(Load(fresh, damaged)) << count;
        EXPECT_EQ(fresh.Evaluate(1.5f), 0) << count;
    }
    EXPECT_FALSE(Load(function, Replace(Replace(stored, "<max>", "<mix>"), "</max>", "</mix>")));
    // Here the count of 0 matches the data, so the table really is emptied, unlike with the
    // damaged 0 above.
    EXPECT_TRUE(Load(function, StoreTable<TLUTFunction<CLinearTable>>(0, 2)));
    EXPECT_EQ(function.Evaluate(1.5f), 0);
}

TEST(StoredFunctions, CircularTablesWrapAtAnyOffset) {
    const std::string stored = StoreTable<TLUTFunction<CSplineTable>>(8, 7);
    // The eight samples lie one unit apart and wrap after eight: offset 3 at x = 5 gives position
    // 8, which is sample 0, and offset -6 gives -1, which is sample 7 with the value 70. Adding 5
    // to the largest int would overflow, so for the extreme offsets it is enough that the result
    // stays between 0 and 70.
    const struct {
        int offset;
        float x;
        float value; // below 0: any sample will do
    } cases[] = {{3, 5, 0},  {0, 5, 50},          {-1, 5, 40},         {-6, 5, 70},
                 {19, 5, 0}, {2147483647, 5, -1}, {-2147483647, 5, -1}};
    for (const auto& test : cases) {
        TCircularLUTFunction<CSplineTable> function;
        const std::string offset = "<offset>" + std::to_string(test.offset) + "</offset></f>";
        ASSERT_TRUE(Load(function, Replace(stored, "</f>", offset)));
        const float value = function.Evaluate(test.x);
        EXPECT_TRUE(test.value < 0 || value == test.value) << test.offset << ": " << value;
        EXPECT_TRUE(value >= 0 && value <= 70) << test.offset << ": " << value;
    }

    TDeprecatedCircularLUTFunction<CSplineTable> older;
    ASSERT_TRUE(Load(older, Replace(stored, "</f>", "<offsetValue>3</offsetValue></f>")));
    EXPECT_EQ(older.Evaluate(2), 50);
    // Here 6 + 3 = 9 wraps by the range of 7 to position 2, which holds 20. The other class wraps
    // by its eight samples and would reach position 1, which holds 10. Stored data depends on this
    // difference.
    EXPECT_EQ(older.Evaluate(6), 20); // the range has the length 7
    EXPECT_EQ(Restore<IFunction>(older)->Evaluate(6), 20);
}

} // namespace
