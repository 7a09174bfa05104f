// Small text functions that the skin reader and the element handlers share. Numbers have a decimal point
// whatever the user's locale.
#pragma once

#include "Korvo/Containers/INamedAttributes.h"
#include "Korvo/Core/CCharString.h"

namespace Korvo::SkinEngine {

// How many characters make the number at the start, leading blanks included; 0 when there is none, and the
// value is 0 then. A null text leaves the value alone.
int ParseDoublePrefix(const char* text, double& value);
int ParseLongPrefix(const char* text, int& value); // limited to 32 bits
float ParseFloatOr(const char* text, float defaultValue);

// -1 when there is none or the text is null. The terminator can be sought too.
int FindLastPercent(const char* text);
int FindCharIndex(const char* text, char character);

int GetIntAttribute(const Containers::IConstNamedAttributes& attributes, const char* name, int defaultValue);
bool AttributeEquals(const Containers::IConstNamedAttributes& attributes, const char* name, const char* text);

// "#RRGGBB"; a text without '#' leaves the bytes alone.
void ParseColor(const char* text, unsigned char (&rgb)[3]);

// Replaces each $name$ that the table knows. What it puts in is not looked at again. Answers whether anything
// was replaced. A text that grows beyond MaxSubstitutedLength keeps its further references.
constexpr int MaxSubstitutedLength = 1 << 16;
bool SubstituteVariables(const Containers::IConstNamedAttributes& table, Core::CCharString& text);
bool SubstituteVariablesInAttributes(const Containers::IConstNamedAttributes& table,
                                     Containers::INamedAttributes& attributes);

// Both with one backslash between them, normalised. A new[] text.
char* JoinPath(const char* folder, const char* file);

// A number that a formula has yielded, as other formulas read it, which know no exponents: whole numbers with
// all digits, others with 11 significant ones.
void FormatFormulaValue(float value, Core::CCharString& text);

} // namespace Korvo::SkinEngine
