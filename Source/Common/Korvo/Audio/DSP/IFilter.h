// The contract of every audio processor: the leaf filters, the composites made of them and the one filter
// that the plug-in drives. A filter says what ports, parameters and outputs it has, takes parameter values,
// processes blocks and publishes outputs for the editor.
//
// Set the sample rate before the first block and whenever it changes, the parameters' values whenever they
// change outside of a block, and then call Process for each block, or ProcessSilence when every input sample
// is known to be silent. All of it runs on the audio thread, or while that thread is kept away.
//
// Where an operation exists twice, both forms answer the same object.
#pragma once

#include "Korvo/Audio/DSP/CProcessBlock.h"
#include "Korvo/Audio/DSP/IOutputDataSync.h"
#include "Korvo/Audio/DSP/IProcessInfo.h"
#include "Korvo/Audio/DSP/LegacyPresets.h"
#include "Korvo/Core/IDirty.h"
#include "Korvo/DataModel/Objects/Infos/IObjectInfos.h"

namespace Korvo::Audio::DSP {

using IParamsInfos = Containers::IVector<DataModel::Objects::IConstParamInfo>;
using IStringsInfos = Containers::IVector<DataModel::Objects::IConstStringInfo>;
using ICurvesInfos = Containers::IVector<DataModel::Objects::IConstCurveInfo>;
using ISurfacesInfos = Containers::IVector<DataModel::Objects::IConstSurfaceInfo>;
using IStringsValues = Containers::IConstValueVector<const char*>;
using ICurves = Containers::IConstValueVector<const Math::IFunction&>;
using ISurfaces = Containers::IConstValueVector<const Math::IBinaryFunction&>;
using IDirtyFlags = Containers::IVector<Core::IDirty>;

class IFilter {
public:
    virtual IFilter* Clone() const = 0; // owned by the caller; null when memory runs out
    virtual const DataModel::Objects::IConstProductInfo& GetProductInfo() const = 0;

    // In Hz. Callers pass false; a filter sets the flag to have the defaults of its parameters applied again.
    virtual void SetSampleRate(double rate, bool& applyDefaults) = 0;
    virtual void Reset() = 0;

    // One description for each parameter; values always come as the full vector in this order.
    virtual IParamsInfos& GetInputParamsInfos() = 0;
    virtual const IParamsInfos& GetInputParamsInfos() const = 0;
    virtual void SetInputParamsValues(const IConstParamsValues& values) = 0;

    virtual const IProcessInfo& GetProcessInfo() const = 0;
    virtual int GetTailLength() const = 0; // samples that may still sound after the input fell silent
    virtual int GetLatency() const = 0;    // in samples
    virtual void Process(const CProcessBlock& block) = 0;
    // Never reads the block's inputs. False when the outputs hold silence.
    virtual bool ProcessSilence(const CProcessBlock& block) = 0;

    virtual IOutputDataSync* GetOutputDataSync() = 0; // null: the caller counts samples itself
    // Brings the outputs below up to date with what was processed.
    virtual void UpdateOutputs() = 0;
    virtual IParamsInfos& GetOutputParamsInfos() = 0;
    virtual const IParamsInfos& GetOutputParamsInfos() const = 0;
    virtual const IConstParamsValues& GetOutputParamsValues() const = 0;
    virtual IStringsInfos& GetOutputStringsInfos() = 0;
    virtual const IStringsInfos& GetOutputStringsInfos() const = 0;
    virtual const IStringsValues& GetOutputStringsValues() const = 0;
    virtual ICurvesInfos& GetOutputCurvesInfos() = 0;
    virtual const ICurvesInfos& GetOutputCurvesInfos() const = 0;
    // Functions that belong to the filter and follow it. Readers clear the flag of a curve that changed.
    virtual const ICurves& GetOutputCurves() const = 0;
    virtual IDirtyFlags& GetOutputCurvesDirtyFlags() = 0;
    virtual ISurfacesInfos& GetOutputSurfacesInfos() = 0;
    virtual const ISurfacesInfos& GetOutputSurfacesInfos() const = 0;
    virtual const ISurfaces& GetOutputSurfaces() const = 0;
    virtual IDirtyFlags& GetOutputSurfacesDirtyFlags() = 0;

    virtual const ILegacyPresets& GetLegacyPresets() const = 0;
    virtual ~IFilter() = default;
};

} // namespace Korvo::Audio::DSP
