// An object with something of every kind, and another one inside.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Serialization/IDataStream.h"
#include "Korvo/Serialization/TSerializableNamedValue.h"

#include <memory>
#include <string>

// The inner object is optional, and reading doesn't create it: whoever reads a state that has one
// must set the pointer beforehand, or "inner" is passed over.
struct TestState : Korvo::Serialization::ISerializable {
    std::string text;
    std::string data;
    double number = 0;
    float gain = 0;
    int count = 0;
    bool on = false;
    std::unique_ptr<TestState> inner;

    bool Serialize(Korvo::Serialization::IWriteDataStream& stream) const override {
        bool result = stream.WriteString("text", text.c_str());
        // Joined with &= rather than &&, so that the remaining values are still written after one
        // has failed.
        result &= stream.WriteData("data", data.data(), static_cast<int>(data.size()));
        result &= stream.WriteDouble("number", number);
        result &= stream.WriteFloat("gain", gain);
        result &= stream.WriteInt("count", count);
        result &= stream.WriteBool("on", on);
        return !inner ? result : stream.WriteObject("inner", *inner) && result;
    }
    bool DeSerialize(const Korvo::Serialization::IReadDataStream& stream) override {
        Korvo::Core::CCharString string;
        bool result = ReadText(stream, "text", string);
        text = string;
        char* bytes = nullptr;
        int size = 0;
        result &= stream.ReadData("data", bytes, size);
        // ReadData hands over an array that the caller must release. It is copied into the string
        // with its size, as the bytes may contain zeros.
        const std::unique_ptr<char[]> owner(bytes);
        data.assign(bytes, size);
        result &= stream.ReadDouble("number", number);
        result &= stream.ReadFloat("gain", gain);
        result &= stream.ReadInt("count", count);
        result &= stream.ReadBool("on", on);
        return !inner ? result : stream.ReadObject("inner", *inner) && result;
    }

    bool operator==(const TestState& other) const {
        // Numbers are compared exactly, so a store that rounds them is noticed. The negations
        // compare whether both have an inner object before either is followed.
        return text == other.text && data == other.data && number == other.number && gain == other.gain &&
               count == other.count && on == other.on && !inner == !other.inner &&
               (!inner || *inner == *other.inner);
    }
};

inline TestState MakeTestState() {
    TestState state;
    state.text = " caf\xE9 <&>\r\n";
    // The length is given because the data begins with a zero, at which a plain literal would end.
    // The literal is split so that the "a" isn't taken for another digit of \xFF.
    state.data = std::string("\0\x01\xFF"
                             "a",
                             4);
    state.number = 0.1;
    state.gain = -1.2345678e-5f;
    state.count = -7;
    state.on = true;
    state.inner = std::make_unique<TestState>();
    state.inner->text = "inside";
    state.inner->data = "x";
    return state;
}
