#include "engine/animation/statetable.h"

#include "engine/world/blueprint.h"

#include <climits>
#include <cstdlib>

namespace engine {
namespace {

constexpr int anySecond = INT_MIN;

float eased(Track::Ease ease, float t) {
    switch (ease) {
        case Track::Ease::smooth: return t * t * (3 - 2 * t);
        case Track::Ease::linear: return t;
        case Track::Ease::in: return t * t;
        case Track::Ease::out: return t * (2 - t);
        case Track::Ease::back: return 1 + (t - 1) * (t - 1) * (2.7f * (t - 1) + 1.7f);
        case Track::Ease::step: break;
    }
    return 0;
}

Track::Ease easeNamed(const std::string& name) {
    static const std::map<std::string, Track::Ease> names{{"linear", Track::Ease::linear},
                                                          {"in", Track::Ease::in},
                                                          {"out", Track::Ease::out},
                                                          {"back", Track::Ease::back},
                                                          {"step", Track::Ease::step}};
    const auto found = names.find(name);
    return found == names.end() ? Track::Ease::smooth : found->second;
}

float timeOf(const std::string& key) { return std::strtof(key.c_str(), nullptr); }

Track readTrack(Data data, int number, const Channel& channel) {
    Track track;
    track.channel = number;
    const bool glides = channel.kind == Channel::Kind::pose || channel.kind == Channel::Kind::color;
    track.ease = glides ? easeNamed(data["ease"].text()) : Track::Ease::step;
    for (const auto& [key, value] : data.entries()) {
        if (key == "ease") continue;
        Color read;
        if (channel.kind == Channel::Kind::color) read = value.color();
        else if (channel.kind == Channel::Kind::visible || channel.kind == Channel::Kind::active) read.r = value.flag();
        else read.r = value.number();
        track.keys.push_back({timeOf(key), read});
    }
    std::stable_sort(track.keys.begin(), track.keys.end(),
                     [](const auto& a, const auto& b) { return a.time < b.time; });
    return track;
}

void readEvents(Data events, Clip& clip) {
    const auto add = [&clip](float time, const std::string& text) {
        const size_t space = text.find(' ');
        clip.events.push_back(
            {time, text.substr(0, space), space == std::string::npos ? 0 : std::atoi(text.c_str() + space)});
    };
    for (const auto& [time, named] : events.entries()) {
        if (named.isValue()) add(timeOf(time), named.text());
        else
            for (const Data one : named) add(timeOf(time), one.text());
    }
    std::stable_sort(clip.events.begin(), clip.events.end(),
                     [](const auto& a, const auto& b) { return a.time < b.time; });
}

}  // namespace

Color Track::at(float time) const {
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= time + 1e-4f) ++next;
    if (next == 0) return keys.front().value;
    if (next == keys.size() || ease == Ease::step) return keys[next - 1].value;
    const Color &a = keys[next - 1].value, &b = keys[next].value;
    const float t = eased(ease, std::max(0.f, time - keys[next - 1].time) / (keys[next].time - keys[next - 1].time));
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

bool Clip::moves(int channel) const {
    return std::any_of(tracks.begin(), tracks.end(),
                       [channel](const Track& track) { return track.channel == channel; });
}

StateTable::StateTable(const Blueprint& owner) : secondName(owner.data["by"].text()) {
    for (const auto& [key, data] : owner.data["states"].entries()) {
        const size_t comma = key.find(',');
        const int second = comma == std::string::npos ? anySecond : std::atoi(key.c_str() + comma + 1);
        clips[{std::atoi(key.c_str()), second}] = readClip(data, owner);
    }
}

const Clip* StateTable::find(int state, int second) const {
    auto found = clips.find({state, second});
    if (found == clips.end()) found = clips.find({state, anySecond});
    return found == clips.end() ? nullptr : &found->second;
}

Clip StateTable::readClip(Data data, const Blueprint& owner) {
    Clip clip;
    for (const auto& [name, keys] : data["tracks"].entries()) {
        const int channel = channelFor(name, owner);
        if (channel < 0) continue;
        Track track = readTrack(keys, channel, channels[channel]);
        if (track.keys.empty()) continue;
        clip.length = std::max(clip.length, track.keys.back().time);
        clip.tracks.push_back(std::move(track));
    }
    readEvents(data["events"], clip);
    clip.length = data["length"].number(clip.length);
    if (!clip.events.empty()) clip.length = std::max(clip.length, clip.events.back().time);
    clip.blend = data["blend"].number();
    clip.loop = data["loop"].flag() && clip.length > 0;
    clip.staggered = clip.loop && data["staggered"].flag();
    clip.hasNext = static_cast<bool>(data["next"]);
    clip.next = data["next"].whole();
    if (data["then"].text() == "destroy") clip.ending = Clip::Ending::destroy;
    if (data["then"].text() == "hide") clip.ending = Clip::Ending::hide;
    for (const std::string& name : data["enter"].words())
        if (const auto behaviour = EnterBehaviour::named(name)) clip.enter.push_back(behaviour);
    return clip;
}

int StateTable::channelFor(const std::string& track, const Blueprint& owner) {
    static const std::map<std::string, float Pose::*> poseMembers{
        {"x", &Pose::x},           {"y", &Pose::y},           {"rotation", &Pose::rotation}, {"scale", &Pose::scale},
        {"scalex", &Pose::scaleX}, {"scaley", &Pose::scaleY}, {"opacity", &Pose::opacity},   {"sweep", &Pose::sweep},
        {"shiftx", &Pose::shiftX}, {"shifty", &Pose::shiftY}, {"tilt", &Pose::tilt},         {"lean", &Pose::lean},
        {"flash", &Pose::flash}};
    if (const auto known = channelNumbers.find(track); known != channelNumbers.end()) return known->second;

    const size_t dot = track.rfind('.');
    const std::string path = dot == std::string::npos ? "" : track.substr(0, dot);
    const std::string property = track.substr(dot + 1);
    const Blueprint* part = path.empty() ? &owner : owner.resolve(path);
    const Sprite sprite = part && part->sprite ? *part->sprite : Sprite{};

    Channel channel;
    if (const auto member = poseMembers.find(property); member != poseMembers.end()) {
        channel.member = member->second;
        channel.rest.r = Pose{}.*channel.member;
    } else if (property == "art") {
        channel.kind = Channel::Kind::art;
        channel.restPicture = sprite.picture;
    } else if (property == "color") {
        channel.kind = Channel::Kind::color;
        channel.rest = part && part->label && !part->sprite ? part->label->color : sprite.color;
    } else if (property == "visible") {
        channel.kind = Channel::Kind::visible;
        channel.rest.r = part && part->label && !part->sprite ? part->label->visible : sprite.visible;
    } else if (property == "active") {
        channel.kind = Channel::Kind::active;
        channel.rest.r = !part || part->active;
    } else {
        return -1;
    }
    channel.target = static_cast<int>(std::find(targets.begin(), targets.end(), path) - targets.begin());
    if (channel.target == static_cast<int>(targets.size())) targets.push_back(path);
    channels.push_back(channel);
    return channelNumbers[track] = static_cast<int>(channels.size()) - 1;
}

}  // namespace engine
