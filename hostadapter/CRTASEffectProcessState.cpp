// The plug-in's state in the host's projects: the same XML text as in a preset file, behind the host's
// header.
#include "hostadapter/CRTASEffectProcess.h"
#include "Korvo/Serialization/CXmlDataObject.h"

#include <cstring>

namespace KorvoExt::RTASPlugin {

namespace {
constexpr int32_t StateId = MakeHostId("wndr");

// Counts the host's header, the text and its closing zero: a text of 100 characters makes
// HOST_CHUNK_HEADER + 101 bytes. Measuring, writing and the check for room all use this sum, so
// they can't disagree about the zero.
int32_t GetSize(const Korvo::Core::CCharString& state) { return HOST_CHUNK_HEADER + state.GetLength() + 1; }
} // namespace

// On success the text takes over the buffer that the XML object allocated; on failure it keeps
// what it held.
bool CRTASEffectProcess::SerializeState(Korvo::Core::CCharString& text) const {
    Korvo::Serialization::CXmlDataObject xml("Preset");
    char* saved = nullptr;
    if (!core_.Serialize(xml) || !xml.SaveToString(saved)) return false;
    text.Attach(saved);
    return true;
}

// Every thread has an entry of its own, so measuring on one thread doesn't disturb a size and text
// that another is about to fetch. The lock covers only the lookup; the entry is then used without
// it.
CRTASEffectProcess::SMeasuredState& CRTASEffectProcess::GetMeasuredState() {
    Korvo::Core::CAutoLock lock(measuredStatesLock_);
    return measuredStates_[std::this_thread::get_id()];
}

HostError CRTASEffectProcess::GetChunkSize(int32_t id, int32_t* size) {
    if (id != StateId) return CEffectProcess::GetChunkSize(id, size);
    SMeasuredState& measured = GetMeasuredState();
    // The last measurement goes first. If serializing fails, the size is 0 and the host gets
    // HOST_FAILED instead of an old size.
    measured = {};
    if (SerializeState(measured.text)) measured.size = GetSize(measured.text);
    *size = measured.size;
    return measured.size > 0 ? HOST_OK : HOST_FAILED;
}

HostError CRTASEffectProcess::GetChunk(int32_t id, SPlugInChunk* chunk) {
    if (id != StateId) return CEffectProcess::GetChunk(id, chunk);
    // First what was measured, whatever has changed since. Who comes again without asking for the size gets
    // the state of now, if it fits.
    SMeasuredState& measured = GetMeasuredState();
    Korvo::Core::CCharString state;
    state.Attach(measured.text.Detach());
    if (state == "" && !SerializeState(state)) return HOST_FAILED;
    // The measured size stays when the text is taken, as the limit for later calls. If 100
    // characters were measured, a later state of 120 is refused, while one of 90 is copied and
    // chunk->size shrinks with it.
    if (GetSize(state) > measured.size) return HOST_FAILED;
    chunk->size = GetSize(state);
    std::memcpy(reinterpret_cast<char*>(chunk) + HOST_CHUNK_HEADER, static_cast<const char*>(state),
                state.GetLength() + 1);
    return HOST_OK;
}

HostError CRTASEffectProcess::SetChunk(int32_t id, const SPlugInChunk* chunk) {
    // A chunk that is only a header carries no text and leaves the core as it is. The base class
    // gets the chunk in either case.
    if (id == StateId && chunk->size > HOST_CHUNK_HEADER) {
        Korvo::Serialization::CXmlDataObject xml("Preset");
        if (xml.LoadFromBuffer(reinterpret_cast<const char*>(chunk) + HOST_CHUNK_HEADER,
                               chunk->size - HOST_CHUNK_HEADER))
            core_.DeSerialize(xml);
    }
    return CEffectProcess::SetChunk(id, chunk);
}

HostError CRTASEffectProcess::CompareChunk(const SPlugInChunk* chunk, bool* isEqual) {
    const HostError error = CEffectProcess::CompareChunk(chunk, isEqual);
    if (error != HOST_OK || !*isEqual || chunk->id != StateId) return error;
    *isEqual = false;
    Korvo::Core::CCharString current;
    const char* bytes = reinterpret_cast<const char*>(chunk);
    // The comparison below reads up to a zero, so the chunk must end with one, or it would read
    // past the end. A chunk without text, or a state that can't be written, counts as different,
    // not as an error.
    if (chunk->size <= HOST_CHUNK_HEADER || bytes[chunk->size - 1] != 0 || !SerializeState(current))
        return HOST_OK;
    *isEqual = current == bytes + HOST_CHUNK_HEADER;
    return HOST_OK;
}

} // namespace KorvoExt::RTASPlugin
