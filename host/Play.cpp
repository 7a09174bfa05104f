#include "host/Play.h"

#include "host/CEditorWindow.h"
#include "host/CSoundFile.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>

namespace {

// The plug-in ignores what it can't read; the user should know.
std::string ReadState(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw CHostFailure("Can't read the state " + path);
    std::ostringstream text;
    text << file.rdbuf();
    const std::string state = text.str();
    const std::size_t start = state.find_first_not_of("\xEF\xBB\xBF \t\r\n");
    if (start == std::string::npos || state[start] != '<') throw CHostFailure(path + " holds no state");
    if (state[state.find_last_not_of(std::string(" \t\r\n\0", 5))] != '>')
        throw CHostFailure("The state " + path + " ends too early");
    return state;
}

void WriteState(const std::string& path, const std::string& state) {
    CNewFile target(path);
    std::ofstream file(target.GetTemporaryPath(), std::ios::binary);
    file << state;
    file.close();
    if (!file || !target.Finish()) throw CHostFailure("Can't write the state " + path);
}

std::string ToLetters(int32_t id) {
    std::string letters;
    for (int shift = 24; shift >= 0; shift -= 8)
        letters += static_cast<char>(id >> shift & 0xFF);
    return letters;
}

std::string OnOneLine(std::string text) {
    for (std::size_t end; (end = text.find('\n')) != std::string::npos;)
        text.replace(end, 1, " / ");
    return text;
}

void List(const IPlugIn& plugIn, const CHostInstance& instance, std::ostream& out) {
    const SPlugInType type = plugIn.GetType(0);
    out << "maker\t" << OnOneLine(plugIn.GetMaker()) << "\t" << ToLetters(plugIn.GetMakerId()) << "\n"
        << "names\t" << OnOneLine(type.names) << "\t" << ToLetters(type.id) << "\n"
        << "channels\t" << type.inputs << " in\t" << type.outputs << " out\n";
    for (int i = 1; i <= instance.GetControlCount(); ++i)
        out << i << "\t" << instance.GetControlName(i) << "\t" << instance.GetControlSteps(i) << "\t"
            << instance.GetControlText(i) << "\n";
    if (!out.flush()) throw CHostFailure("Can't write the list");
}

void Act(const SPlayOptions::SAction& action, CHostInstance& instance) {
    for (const auto& message : action.midi)
        instance.QueueMidi(message.data());
    if (action.control.empty()) return;
    if (!instance.MoveControlToText(instance.FindControl(action.control), action.text))
        throw CHostFailure(action.control + " doesn't take " + action.text);
}

// The instances that a sound of so many channels needs: one, or as many as it has groups of channels. A sound
// of one channel goes into all inputs of a plug-in.
int GetInstanceCount(int channels, int inputs) {
    if (channels == 1 || channels == inputs) return 1;
    if (channels % std::max(inputs, 1) != 0)
        throw CHostFailure("The plug-in takes " + std::to_string(inputs) + " channels, the sound has " +
                           std::to_string(channels));
    return channels / inputs;
}

// A block's samples, each channel by itself, as plug-ins take them.
struct SBlock {
    SBlock(int channels, int samples) : channels(channels, std::vector<float>(samples)) {
        for (std::vector<float>& channel : this->channels)
            pointers.push_back(channel.data());
    }
    std::vector<std::vector<float>> channels;
    std::vector<float*> pointers;
};

// Plug-ins run before the music starts. Only then is what was set in force with the first sample: until then
// controls still move and the bypass fades.
void PlaySilence(CHostInstance& instance, double seconds, double rate) {
    constexpr int Samples = 64;
    SBlock in(instance.GetInputs(), Samples), out(instance.GetOutputs(), Samples);
    for (double played = 0; played < seconds * rate; played += Samples)
        instance.Render(in.pointers.data(), out.pointers.data(), Samples);
}

// In the state that the options name, if any.
std::vector<std::unique_ptr<CHostInstance>> MakeInstances(const CHostLibrary& library,
                                                          const SHostSettings& settings, int count,
                                                          const SPlayOptions& options) {
    const std::string state = options.load.empty() ? "" : ReadState(options.load);
    std::vector<std::unique_ptr<CHostInstance>> instances;
    for (; count > 0; --count) {
        instances.push_back(std::make_unique<CHostInstance>(library, settings));
        if (!options.load.empty() && !instances.back()->LoadState(state))
            throw CHostFailure("The plug-in doesn't take the state " + options.load);
    }
    for (const SPlayOptions::SAction& action : options.actions)
        if (!action.control.empty() && !instances[0]->FindControl(action.control))
            throw CHostFailure("The plug-in has no control " + action.control);
    return instances;
}

} // namespace

void Play(const SPlayOptions& options, std::ostream& out, const volatile std::sig_atomic_t* isInterrupted) {
    std::unique_ptr<CSoundReader> reader;
    if (!options.input.empty()) reader = std::make_unique<CSoundReader>(options.input);
    const CHostLibrary library(options.library);

    SHostSettings settings;
    settings.rate = reader ? reader->GetRate() : options.rate;
    const int inputs = library.GetPlugIn().GetType(0).inputs;
    const int channels = reader ? reader->GetChannels() : inputs;
    const std::vector<std::unique_ptr<CHostInstance>> instances =
        MakeInstances(library, settings, GetInstanceCount(channels, inputs), options);

    std::unique_ptr<CEditorWindow> editor;
    if (options.NeedsEditor()) editor = std::make_unique<CEditorWindow>(*instances[0]);
    auto action = options.actions.begin();
    const auto actUntil = [&](long long time) {
        for (; action != options.actions.end() && std::llround(action->time * settings.rate) <= time;
             ++action) {
            for (auto& instance : instances)
                Act(*action, *instance);
            for (const SPlayOptions::SGesture& gesture : action->gestures)
                editor->Act(gesture);
        }
    };
    actUntil(0);
    for (auto& instance : instances)
        PlaySilence(*instance, 0.1, settings.rate);
    if (options.lists) List(library.GetPlugIn(), *instances[0], out);

    const int outputs = instances[0]->GetOutputs();
    const int outputChannels = outputs * static_cast<int>(instances.size());
    std::unique_ptr<CSoundWriter> writer;
    if (!options.output.empty())
        writer = std::make_unique<CSoundWriter>(options.output, static_cast<int>(std::lround(settings.rate)),
                                                outputChannels);

    const int block = options.block;
    std::vector<float> source(static_cast<std::size_t>(block) * channels),
        result(static_cast<std::size_t>(block) * outputChannels);
    SBlock in(inputs, block), back(outputs, block);

    long long time = 0;
    long long tail = std::llround(options.tail * settings.rate);
    while (true) {
        if (isInterrupted && *isInterrupted) throw CHostFailure("Interrupted");
        // A block ends where the next action is due.
        long long wanted = block;
        if (action != options.actions.end())
            wanted = std::min(wanted, std::llround(action->time * settings.rate) - time);
        int samples = reader ? reader->Read(source.data(), static_cast<int>(wanted)) : 0;
        if (samples == 0) {
            reader.reset();
            samples = static_cast<int>(std::min(wanted, tail));
            if (samples == 0) break;
            tail -= samples;
            std::fill(source.begin(), source.end(), 0.0f);
        }
        for (std::size_t i = 0; i < instances.size(); ++i) {
            for (int c = 0; c < inputs; ++c)
                for (int s = 0; s < samples; ++s)
                    in.channels[c][s] = source[s * channels + (channels == 1 ? 0 : i * inputs + c)];
            instances[i]->Render(in.pointers.data(), back.pointers.data(), samples);
            for (int c = 0; c < outputs; ++c)
                for (int s = 0; s < samples; ++s)
                    result[s * outputChannels + i * outputs + c] = back.channels[c][s];
        }
        if (writer) writer->Write(result.data(), samples);
        if (editor) editor->Update();
        time += samples;
        actUntil(time);
    }

    if (!options.picture.empty()) editor->WritePicture(options.picture);
    if (!options.save.empty()) {
        const std::string saved = instances[0]->SaveState();
        if (saved.empty()) throw CHostFailure("The plug-in can't give its state");
        WriteState(options.save, saved);
    }
    if (writer) writer->Finish();
}
