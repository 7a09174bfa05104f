// The one text type of the framework: 8-bit characters of the Windows code page, with a terminator that the
// size counts. An empty text reads as "", with or without a block. Texts handed to callers are allocated with
// new[] and freed by them with delete[].
//
// Operations that change the text take a `shrink` flag: whether memory that is no longer needed is given
// back.
#pragma once

#include "Korvo/Core/TDynamicVector.h"

#include <cstddef>

namespace Korvo::Core {

class CCharString : public TDynamicVector<char, CExpGrowthStrategy, TMemoryCopier<char>> {
public:
    CCharString() = default;
    CCharString(const char* text); // null gives the empty text
    CCharString(const CCharString& other);
    CCharString& operator=(const char* text);
    CCharString& operator=(const CCharString& other);

    void Assign(const char* text, bool shrink);
    void Assign(const CCharString& text, bool shrink);
    void Attach(char* text); // takes over an array-allocated text
    char* Detach();          // null when there is no block
    char* Duplicate() const; // never null

    operator const char*() const;
    int GetLength() const;
    const char* GetTextAt(int index) const; // null outside 0..length
    void Reserve(int count, bool shrink);   // room for `count` characters; the text stays

    void Append(const char* text, bool shrink);
    void Append(const CCharString& text, bool shrink);
    void Append(const char* bytes, int count, bool shrink);
    void Insert(const char* text, int index);
    void Truncate(int index, bool shrink);
    int Replace(const char* pattern, const char* replacement); // how often it was replaced
    void MakeLower();
    void Format(const char* format, ...) __attribute__((format(printf, 2, 3)));

    // Character indices; -1 means not found.
    void Mid(CCharString& destination, int start, int end) const; // `end` inclusive
    void Left(CCharString& destination, int count) const;
    int Find(const char* pattern, int start) const;
    int Find(char character, int start) const;
    int ReverseFind(char character, int start) const; // a negative start means the end
    int CountOccurrences(const char* pattern) const;
    bool ToDouble(double& value) const; // decimal numbers only, in the classic locale

    bool operator==(const char* text) const;
    bool operator==(const CCharString& text) const;
    bool operator!=(const char* text) const { return !(*this == text); }
    bool operator!=(const CCharString& text) const { return !(*this == text); }
    bool operator<(const CCharString& text) const;

    // File paths in Windows form.
    bool IsAbsolutePath() const;
    void AppendPathComponent(const char* component);
    char* GetFileName() const;
    char* GetDirectory() const; // with its last backslash
    char* GetExtension() const; // with its dot
    char* GetFileTitle() const;
    void InsertBeforeExtension(const char* text);
    void NormalizePath();
    bool MakeRelativePath(const char* baseFolder);
    bool MakeAbsolutePath(const char* baseFolder);
};

// Writes the number in decimal into `text`.
void ToString(CCharString& text, int number, bool shrink);

// A new[] copy of a text; null stays null.
char* DuplicateText(const char* text);

// h = h * 5 + character, characters taken as signed.
struct CCharStringHash {
    std::size_t operator()(const char* text) const;
    std::size_t operator()(const CCharString& text) const { return (*this)(static_cast<const char*>(text)); }
};

struct CCharStringEquals {
    bool operator()(const CCharString& a, const CCharString& b) const { return a == b; }
};

// The same for plain texts, neither of them null.
struct CCharEquals {
    bool operator()(const char* a, const char* b) const;
};

} // namespace Korvo::Core
