// Makes damaged and hostile model files out of a good one. The same number always gives the same file.
#pragma once

#include <random>
#include <string>
#include <vector>

class Mutator {
public:
    // `ownName` is the name that the files will get.
    Mutator(std::string text, std::string ownName) : text_(std::move(text)), ownName_(std::move(ownName)) {}

    std::string Make(unsigned number);

private:
    struct Span {
        std::size_t start, length;
    };
    int Pick(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }
    template <class T>
    const T& PickOf(const std::vector<T>& list) {
        return list[static_cast<std::size_t>(Pick(static_cast<int>(list.size())))];
    }

    static std::vector<Span> FindValues(const std::string& text);   // of attributes, without their quotes
    static std::vector<Span> FindElements(const std::string& text); // that have no content

    void Thin(std::string& text);
    void CutOff(std::string& text);
    void Remove(std::string& text);
    void ChangeBytes(std::string& text);
    void Repeat(std::string& text);
    void Nest(std::string& text);
    void SetHostileValue(std::string& text);
    void ConfuseIds(std::string& text);
    void Insert(std::string& text, const std::string& element);
    void InsertTrap(std::string& text);
    void AddEntities(std::string& text);

    std::string text_, ownName_;
    std::mt19937 random_;
};
