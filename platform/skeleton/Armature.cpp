#include "platform/skeleton/Armature.h"

#include <algorithm>
#include <cmath>

#include "platform/display/Container.h"
#include "platform/display/Filter.h"
#include "platform/display/Image.h"
#include "platform/skeleton/Pose.h"

namespace platform {

namespace {

/// A clip may be far shorter than a step; its passes beyond these are not told.
constexpr double MOST_PASSES = 100;

/// A line is what looks out from behind the picture that it belongs to.
void narrow(DisplayObject& edge, double width) {
    constexpr double WHOLE = 3;  // pixels on each side
    const Rectangle bounds = edge.contentBounds();
    const double less = 2 * WHOLE * (1 - width);
    const double scaleX = 1 - less / std::max(bounds.width, less + 1);
    const double scaleY = 1 - less / std::max(bounds.height, less + 1);
    const Point middle{bounds.x + bounds.width / 2 - edge.pivotX(),
                       bounds.y + bounds.height / 2 - edge.pivotY()};
    edge.moveTo(edge.x() + middle.x * (1 - scaleX), edge.y() + middle.y * (1 - scaleY));
    edge.setScaleX(scaleX);
    edge.setScaleY(scaleY);
}

}  // namespace

/// Holds what hangs on a bone.
class Joint : public Container {
public:
    void place(const Matrix& matrix, double alpha) {
        placeBy(matrix);
        setAlpha(alpha);
    }
};

void Bone::setDisplay(std::shared_ptr<DisplayObject> display) {
    joint_->removeChildren();
    display_ = std::move(display);
    if (display_) joint_->addChild(display_);
}

/// What an armature plays, and how far it has come.
struct Armature::State {
    explicit State(std::shared_ptr<const SkeletonData> skeleton)
        : data(std::move(skeleton)), pose(*data), bones(data->bones.size()) {}

    const std::shared_ptr<const SkeletonData> data;
    Pose pose;
    /// Holds all bones.
    // The line lies below the figure, which holds the body.
    const std::shared_ptr<Container> line = std::make_shared<Container>();
    const std::shared_ptr<Container> figure = std::make_shared<Container>();
    const std::shared_ptr<Container> body = std::make_shared<Container>();
    std::vector<Bone> bones;
    /// What lies below the figure and moves with it; empty without an edge, null where a bone has
    /// none.
    std::vector<std::shared_ptr<Joint>> edges;
    const SkeletonClip* clip = nullptr;
    double time = 0;
    double passed = 0;
    double blending = 0;
    double sincePlay = 0;
    bool playing = false;
    /// Ends as soon as this run of the clip does.
    Lifetime run;

    /// How much of the figure can be seen at all.
    double opacity() const {
        double most = 0;
        for (const auto& slot : data->slots) most = std::max(most, pose.alpha(slot.bone));
        return most;
    }
    /// How much is left of the pose in which the clip began.
    double old() const {
        return sincePlay < blending && blending > 0 ? 1 - sincePlay / blending : 0;
    }
    /// Moves on within the clip and gives how often its end is to be told.
    int pass(double seconds);
};

int Armature::State::pass(double seconds) {
    time += seconds;
    if (time < clip->length) return 0;
    const double passes = std::floor(time / clip->length);
    time = std::fmod(time, clip->length);
    if (clip->plays == 0) return static_cast<int>(std::min(passes, MOST_PASSES));
    passed += passes;
    if (passed < clip->plays) return 0;
    time = clip->length;
    playing = false;
    return 1;
}

Armature::Armature(std::shared_ptr<const SkeletonData> data)
    : display_(std::make_shared<Container>()), state_(std::make_unique<State>(std::move(data))) {
    const SkeletonData& skeleton = *state_->data;
    display_->addChild(state_->figure);
    state_->figure->addChild(state_->body);
    for (std::size_t i = 0; i < state_->bones.size(); ++i) {
        state_->bones[i].name_ = skeleton.bones[i].name;
        state_->bones[i].joint_ = std::make_shared<Joint>();
    }
    for (const auto& slot : skeleton.slots) {
        Bone& bone = state_->bones[slot.bone];
        bone.setDisplay(skeleton.picture(slot.region));
        state_->body->addChild(bone.joint_);
    }
    // What is hung on the other bones later lies above.
    for (const Bone& bone : state_->bones)
        if (!bone.joint_->parent()) state_->body->addChild(bone.joint_);
    placeAll();
}

Armature::~Armature() = default;

Bone* Armature::bone(std::string_view name) {
    const auto found = std::ranges::find(state_->bones, name, &Bone::name);
    return found == state_->bones.end() ? nullptr : &*found;
}

bool Armature::play(std::string_view name) {
    State& state = *state_;
    const SkeletonClip* clip = state.data->clip(name.empty() ? state.data->defaultClip : name);
    if (!clip || display_->disposed()) return false;
    const bool isFirst = !state.clip;
    state.run.renew();
    state.clip = clip;
    state.time = state.passed = 0;
    state.playing = true;
    // A figure that was never seen begins in its pose.
    state.sincePlay = isFirst ? state.blending : 0;
    state.pose.begin();
    state.pose.moveTo(*clip, 0, state.old());
    placeAll();
    return true;
}

void Armature::stop() {
    state_->run.renew();
    state_->playing = false;
}

bool Armature::has(std::string_view clip) const { return state_->data->clip(clip); }

bool Armature::isPlaying() const { return state_->playing; }

const std::string& Armature::clip() const {
    static const std::string NONE;
    return state_->clip ? state_->clip->name : NONE;
}

void Armature::setBlending(double seconds) { state_->blending = seconds; }

void Armature::setEdge(std::optional<std::uint32_t> rgb, double width) {
    State& state = *state_;
    for (const auto& edge : state.edges) {
        if (edge) edge->removeFromParent();
    }
    state.edges.clear();
    state.line->removeFromParent();
    if (!rgb || display_->disposed()) return;
    state.edges.resize(state.bones.size());
    display_->addChildAt(state.line, 0);
    for (const auto& slot : state.data->slots) {
        const auto picture = state.data->picture(slot.region + ".edge");
        if (!picture) continue;
        picture->setColor(*rgb);
        if (width < 1) narrow(*picture, width);
        const auto joint = state.edges[slot.bone] = std::make_shared<Joint>();
        joint->addChild(picture);
        state.line->addChild(joint);
        place(slot.bone);
    }
}

void Armature::setFilter(std::shared_ptr<Filter> filter) {
    state_->figure->setFilter(std::move(filter));
}

void Armature::advance(double seconds) {
    State& state = *state_;
    if (!state.playing) return;
    int ends = state.pass(seconds);
    const bool blended = state.old() > 0;
    state.sincePlay += seconds;
    state.pose.moveTo(*state.clip, state.time, state.old());
    if (blended || state.opacity() != state.body->alpha()) {
        placeAll();
    } else {
        for (const int bone : state.clip->moving) place(bone);
    }
    // A listener may play another clip, or end the armature.
    const auto run = state.run.watch();
    while (ends-- > 0 && !run.expired()) send(COMPLETE);
}

void Armature::dispose() {
    stop();
    display_->removeFromParent();
    display_->dispose();
}

void Armature::placeAll() {
    // A figure that fades as a whole doesn't show its joints.
    const double opacity = state_->opacity();
    state_->body->setAlpha(opacity);
    state_->body->setFilter(opacity < 1 ? std::make_shared<FlatFilter>() : nullptr);
    for (std::size_t bone = 0; bone < state_->bones.size(); ++bone) place(bone);
}

void Armature::place(std::size_t bone) {
    const Matrix& matrix = state_->pose.matrix(bone);
    const double opacity = state_->body->alpha();
    const double alpha = opacity > 0 ? state_->pose.alpha(bone) / opacity : 0;
    state_->bones[bone].joint_->place(matrix, alpha);
    if (!state_->edges.empty() && state_->edges[bone]) {
        state_->edges[bone]->place(matrix, state_->pose.alpha(bone));
    }
}

}  // namespace platform
