/*
 * Sends values through the memory store, the XML store and the serializers and compares what comes
 * back, then feeds the same readers with damaged streams. A value is written under a key and read
 * back by that key into an object that starts out different, so a read that does nothing is
 * noticed. Damaged streams are put together by hand in a CMemDataObject, with the field names that
 * the readers look for. Such a stream has to be refused with false, or to yield what is still
 * usable in it.
 */
#include "Korvo/Containers/CNamedAttributes.h"
#include "Korvo/Runtime/CObjectsFactory.h"
#include "Korvo/Serialization/CMemDataObject.h"
#include "Korvo/Serialization/CNamedAttributesSerializer.h"
#include "Korvo/Serialization/CTypeSerializer.h"
#include "Korvo/Serialization/CXmlDataObject.h"
#include "Korvo/Serialization/TRuntimeDeSerializer.h"
#include "Korvo/Serialization/TVectorSerializer.h"
#include "TestState.h"

#include <gtest/gtest.h>

#include <climits>

using namespace Korvo;
using namespace Korvo::Serialization;

TEST(MemDataObject, KeepsValuesOfEveryKindAlsoThroughXml) {
    const TestState state = MakeTestState();
    CMemDataObject memory;
    EXPECT_TRUE(memory.WriteObject("state", state));

    // Written into XML as a whole, with the kinds of its values.
    CXmlDataObject saved("Root");
    EXPECT_TRUE(saved.WriteObject("memory", memory));
    char* text = nullptr;
    ASSERT_TRUE(saved.SaveToString(text));
    const std::unique_ptr<char[]> owner(text);
    // The name of the root plays no part in loading: what was saved as "Root" goes into an object
    // that was made as "Other".
    CXmlDataObject loaded("Other");
    ASSERT_TRUE(loaded.LoadFromBuffer(text, static_cast<int>(strlen(text))));
    CMemDataObject restored;
    EXPECT_TRUE(loaded.ReadObject("memory", restored));

    TestState read;
    // TestState::DeSerialize reads "inner" just when this pointer is set, so without the object
    // the comparison below would fail.
    read.inner = std::make_unique<TestState>();
    EXPECT_TRUE(restored.ReadObject("state", read));
    EXPECT_TRUE(read == state);
}

TEST(MemDataObject, DoesntMixKinds) {
    CMemDataObject memory;
    float number = 5;
    memory.WriteInt("key", 1);
    // The key holds an int and "other" holds nothing. Both reads fail and leave the number at 5.
    EXPECT_FALSE(memory.ReadFloat("key", number));
    EXPECT_FALSE(memory.ReadFloat("other", number));
    EXPECT_EQ(number, 5);
    // A key may change its kind: the float takes the place of the int.
    memory.WriteFloat("key", 2);
    EXPECT_TRUE(memory.ReadFloat("key", number));
    EXPECT_EQ(number, 2);
    // A null string is a value of its own. The read succeeds and replaces this pointer by null, so
    // there is nothing to release afterwards.
    char* text = const_cast<char*>("");
    memory.WriteString("key", nullptr);
    EXPECT_TRUE(memory.ReadString("key", text));
    EXPECT_EQ(text, nullptr);
}

TEST(MemDataObject, AnObjectThatFailsLeavesItsKeyAbsent) {
    struct SFailing : ISerialize {
        bool Serialize(IWriteDataStream&) const override { return false; }
    };
    CMemDataObject memory;
    // The older value shows that a failed write also removes what was there before: not even the 1
    // is left.
    memory.WriteInt("key", 1);
    EXPECT_FALSE(memory.WriteObject("key", SFailing()));
    EXPECT_FALSE(memory.Exists("key"));
}

TEST(DataBuffer, SurvivesDamagedValues) {
    CMemDataObject stream; // as a file may hold it: a text without its end, and numbers of the wrong size
    CDataBuffer buffer;
    stream.WriteInt("type", DataTypeString);
    // Three bytes with no zero after them, so the buffer has to supply the end before the text can
    // be compared.
    stream.WriteData("value", "abc", 3);
    EXPECT_TRUE(buffer.DeSerialize(stream));
    EXPECT_TRUE(buffer.EqualsString("abc"));
    // The value keeps its three bytes, too few for an int or a double. Loading still succeeds, but
    // neither getter may give out a number.
    for (int type : {1, 2, 3, 4, 77, -5}) {
        stream.WriteInt("type", type);
        EXPECT_TRUE(buffer.DeSerialize(stream));
        double number;
        int count;
        EXPECT_FALSE(buffer.GetDouble(number) || buffer.GetInt(count));
    }
}

TEST(Serializers, BringObjectsBackByTheirClass) {
    // Goes by the class id of CDataBuffer and writes the content of one, so the reader makes a
    // real CDataBuffer from what this object has stored.
    struct SStored : ITypeSerializable {
        const char* GetTypeId() const override { return CDataBuffer::ClassId(); }
        bool Serialize(IWriteDataStream& stream) const override { return buffer.Serialize(stream); }
        bool DeSerialize(const IReadDataStream&) override { return false; }
        CDataBuffer buffer;
    } stored;
    stored.buffer.SetInt(5);
    CMemDataObject stream;
    EXPECT_TRUE(stream.WriteObject("object", CTypeSerializer(&stored)));
    TRuntimeDeSerializer<CDataBuffer> reader;
    EXPECT_TRUE(stream.ReadObject("object", reader));
    // Get hands the object over, and the caller has to delete it.
    const std::unique_ptr<CDataBuffer> object(reader.Get());
    ASSERT_TRUE(object);
    EXPECT_TRUE(object->EqualsInt(5));

    // A null pointer is stored as a proper object too: reading it succeeds, and Get then returns
    // null.
    EXPECT_TRUE(stream.WriteObject("object", CTypeSerializer(nullptr)));
    EXPECT_TRUE(stream.ReadObject("object", reader));
    EXPECT_FALSE(reader.Get());

    // Filled one field at a time: first without a type, then with a type that no class goes by,
    // then with a known type. In the end the reader may not hold a half-read object.
    CMemDataObject unknown;
    unknown.WriteBool("isNull", false);
    EXPECT_FALSE(reader.DeSerialize(unknown));
    unknown.WriteString("type", "{unknown}");
    EXPECT_FALSE(reader.DeSerialize(unknown));
    unknown.WriteString("type", CDataBuffer::ClassId()); // but no content
    EXPECT_FALSE(reader.DeSerialize(unknown));
    EXPECT_FALSE(reader.Get());
}

TEST(Serializers, DontBelieveEveryCount) {
    using Floats = Core::TDynamicVector<float>;
    Floats vector(2);
    vector[0] = 1;
    vector[1] = 2;
    CMemDataObject stream;
    EXPECT_TRUE(TVectorSerializer<Floats>::WriteObject(stream, "vector", vector, nullptr));
    // Seven items to begin with, so the read has to shrink the vector to the two that are stored.
    Floats read(7);
    EXPECT_TRUE(TVectorDeSerializer<Floats>::ReadObject(stream, "vector", read, nullptr));
    EXPECT_EQ(read.GetSize(), 2);
    EXPECT_EQ(read[1], 2);

    for (int count : {-1, INT_MIN, 2000000000, INT_MAX}) {
        // One stream serves three readers, so the count stands under each of the spellings.
        // 2000000000 floats would take 8 GB, so such a count has to be refused before room is made
        // for it. The vector then still has its two items.
        CMemDataObject damaged;
        damaged.WriteInt("Count", count);
        damaged.WriteInt("count", count);
        damaged.WriteInt("ItemsCount", count);
        EXPECT_FALSE(TDynamicVectorDeSerializer<Floats>(nullptr, read).DeSerialize(damaged)) << count;
        EXPECT_EQ(read.GetSize(), 2);
        Containers::CNamedAttributes attributes;
        EXPECT_FALSE(CNamedAttributesDeSerializer(attributes).DeSerialize(damaged));
        CMemDataObject memory;
        EXPECT_FALSE(memory.DeSerialize(damaged));
    }
}

// A count that is far too large, with just the last of its items there.
TEST(Serializers, DontMakeRoomForItemsThatAreMissing) {
    using Objects = Core::TDynamicVector<TRuntimeDeSerializer<CDataBuffer>>;
    struct SStored : ITypeSerializable {
        const char* GetTypeId() const override { return CDataBuffer::ClassId(); }
        bool Serialize(IWriteDataStream& stream) const override { return CDataBuffer().Serialize(stream); }
        bool DeSerialize(const IReadDataStream&) override { return false; }
    } stored;
    CMemDataObject damaged;
    damaged.WriteInt("Count", 2000000000);
    // Items are keyed by their index, so the last of 2000000000 is "1999999999". Finding that one
    // is not enough to believe the count.
    damaged.WriteObject("1999999999", CTypeSerializer(&stored));
    Objects objects;
    EXPECT_FALSE(TDynamicVectorDeSerializer<Objects>(nullptr, objects).DeSerialize(damaged));
    EXPECT_EQ(objects.GetSize(), 0);
}

TEST(Serializers, KeepAttributeTables) {
    Containers::CNamedAttributes attributes, read;
    attributes.SetValue("width", "10");
    // Null comes back from the XML as an empty string, not as null.
    attributes.SetValue("empty", nullptr);
    CXmlDataObject stream("Root");
    EXPECT_TRUE(stream.WriteObject("attributes", CNamedAttributesSerializer(attributes)));
    char* text = nullptr;
    stream.SaveToString(text);
    const std::unique_ptr<char[]> owner(text);
    ASSERT_TRUE(stream.LoadFromBuffer(text, static_cast<int>(strlen(text))));
    CNamedAttributesDeSerializer reader(read);
    // Set after the reader is made, so it is the reading itself that has to empty the table.
    read.SetValue("old", "1");
    EXPECT_TRUE(stream.ReadObject("attributes", reader));
    EXPECT_STREQ(read.GetValue("width"), "10");
    EXPECT_STREQ(read.GetValue("empty"), "");
    EXPECT_FALSE(read.GetValue("old"));
}
