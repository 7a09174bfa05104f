#include "Korvo/Containers/CNamedAttributes.h"
#include "Korvo/Containers/StdIterators.h"
#include "Korvo/Containers/TCollection.h"
#include "Korvo/Containers/TDynamicCollection.h"
#include "Korvo/Containers/ValueVectors.h"
#include "Korvo/Containers/VectorViews.h"

#include <gtest/gtest.h>

#include <list>
#include <memory>

using namespace Korvo::Containers;

namespace {
struct INumber {
    virtual int Get() const = 0;
    virtual ~INumber() = default;
};
struct CNumber : INumber {
    CNumber(int start = 0) : number(start) {}
    int Get() const override { return number; }
    int number;
};
} // namespace

TEST(VectorViews, ShowTheirSources) {
    const CNumber numbers[] = {1, 2};
    TCollection<CNumber, INumber> fixed(2, numbers);
    TDynamicCollection<CNumber, INumber> growing(1);
    growing.GetAt(0)->number = 3;
    TVectorMux<INumber> both(fixed, growing);
    TVectorAdapter<INumber, INumber> tail(growing, 1);
    growing.SetCount(3);
    growing.GetAt(2)->number = 5;
    EXPECT_EQ(both.GetCount(), 5);
    EXPECT_EQ(both.GetAt(2)->Get(), 3);
    EXPECT_EQ(tail.GetCount(), 3) << "the count follows the source";
    EXPECT_EQ(tail.GetAt(1)->Get(), 5);
    both.Swap();
    EXPECT_EQ(both.GetAt(3)->Get(), 1);

    TVectorMapper<INumber> mapper;
    mapper.GetItems().SetSize(1, true);
    mapper.GetItems()[0] = {&fixed, 1};
    EXPECT_EQ(mapper.GetAt(0)->Get(), 2);

    CTextVector texts(1);
    texts.SetValue(0, "text");
    texts.SetValue(0, nullptr);
    EXPECT_STREQ(texts.GetValue(0), "");
}

TEST(StdIterators, WalkBothWaysOverWhatTheConverterGives) {
    CNumber one(1), two(2);
    std::list<CNumber*> numbers = {&one, &two};
    const auto toInterface = [](CNumber* number) -> INumber& { return *number; };
    TStd2WaysIterator<std::list<CNumber*>, INumber, decltype(toInterface)> walk(numbers, toInterface);
    I2WaysIterator<INumber>& iterator = walk;
    EXPECT_TRUE(iterator.IsEnd()) << "stands nowhere yet";
    int seen = 0;
    for (iterator.First(); !iterator.IsEnd(); iterator.Next())
        seen = seen * 10 + iterator.GetCurrent().Get();
    for (iterator.Last(); !iterator.IsEnd(); iterator.Previous())
        seen = seen * 10 + iterator.GetCurrent().Get();
    EXPECT_EQ(seen, 1221);
    numbers.clear();
    iterator.Last();
    EXPECT_TRUE(iterator.IsEnd());
}

TEST(NamedAttributes, KeepOneTextForEachName) {
    CNamedAttributes attributes;
    attributes.SetValue("name", "first");
    attributes.SetValue("name", "second");
    attributes.SetValue("Name", nullptr);
    attributes.SetValue(nullptr, "nothing");
    const CNamedAttributes copy(static_cast<const IConstNamedAttributes&>(attributes));
    attributes.Remove("name");
    EXPECT_EQ(attributes.GetValue("name"), nullptr);
    EXPECT_EQ(attributes.GetValue(nullptr), nullptr);
    EXPECT_STREQ(copy.GetValue("name"), "second");
    EXPECT_STREQ(copy.GetValue("Name"), "");
    const std::unique_ptr<IConstValueIterator<const char*>> names(copy.CreateNamesIterator());
    int count = 0;
    for (names->First(); !names->IsEnd(); names->Next())
        count += copy.GetValue(names->GetValue()) != nullptr;
    EXPECT_EQ(count, 2);
}
