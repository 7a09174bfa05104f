#include "Korvo/SkinEngine/Formula/TParametrizedFunctionFormulaBuilder.h"

#include "Korvo/SkinEngine/Formula/FormulaLibrary.h"

using namespace Korvo::Math;

template <class T>
TIParametrizedFunction<T>* TParametrizedFunctionFormulaBuilder<T>::Build(const char* text) {
    auto function = std::make_unique<TParametrizedFunction<T>>();
    function_ = function.get();
    Result built(this->BuildFromText(text));
    function_ = nullptr;
    if (!built) return nullptr;
    function->SetFunction(std::move(built));
    return function.release();
}

template <class T>
auto TParametrizedFunctionFormulaBuilder<T>::BuildParam(const FormulaNode& node) -> Result {
    if (Result known = CPlainBuilder::BuildParam(node)) return known;
    return AddPlace<typename TFormulaParts<T>::CLeaf>(*node.children[0]);
}

// The name alone decides: an argument is never built a second time, which would double the work with every
// level of nesting.
template <class T>
auto TParametrizedFunctionFormulaBuilder<T>::BuildFunctionCall(const FormulaNode& node) -> Result {
    if (FindLibraryFunction(node.text)) return CPlainBuilder::BuildFunctionCall(node);
    return this->BuildUnaryFunction(node, AddPlace<CFunctionProxy>(node));
}

template <class T>
auto TParametrizedFunctionFormulaBuilder<T>::BuildBinaryFunctionCall(const FormulaNode& node) -> Result {
    if (FindLibraryBinaryFunction(node.text)) return CPlainBuilder::BuildBinaryFunctionCall(node);
    return this->BuildBinaryOperation(node, AddPlace<CBinaryFunctionProxy>(node));
}

template <class T>
template <class TPlace>
std::unique_ptr<TPlace> TParametrizedFunctionFormulaBuilder<T>::AddPlace(const FormulaNode& name) {
    auto place = std::make_unique<TPlace>();
    Korvo::Core::CCharString text;
    text.Append(name.text.data(), static_cast<int>(name.text.size()), false);
    function_->AddParameter(text, *place);
    return place;
}

template class TParametrizedFunctionFormulaBuilder<IConstant>;
template class TParametrizedFunctionFormulaBuilder<IFunction>;
template class TParametrizedFunctionFormulaBuilder<IBinaryFunction>;
