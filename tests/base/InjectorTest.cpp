/*
 * Checks how the injector builds objects, fills their Inject fields and shares them. The small
 * classes log when they are set up, name each other in circles, ask for each other in constructors
 * or fail on purpose. Each test has an injector of its own, so no object passes from one test to
 * another.
 */
#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

#include "base/Inject.h"
#include "base/Injector.h"

namespace quill {
namespace {

struct Log {
    std::string text;
};
struct Leaf {
    void postConstruct() { log->text += "leaf "; }
    Inject<Log> log;
};
struct Trunk {
    // Reaches through the leaf to its log, so the leaf must be complete before this runs.
    void postConstruct() { leaf->log->text += "trunk "; }
    Inject<Leaf> leaf;
};

struct Second;
struct First {
    Inject<Second> second;
};
struct Second {
    Inject<First> first;
};

struct Shape {
    virtual ~Shape() = default;
    virtual std::string name() const = 0;
};
struct Padding {
    virtual ~Padding() = default;
    int number = 0;
};
// Shape is the second base and so doesn't lie at the start of the object. A pointer to the circle
// that is used as a Shape without being adjusted would break here.
struct Circle : Padding, Shape {
    std::string name() const override { return "circle" + log->text; }
    Inject<Log> log;
};
struct Drawing {
    Inject<Shape> shape;
};

struct Egg;
struct Hen {
    // Asking in the constructor needs a finished Egg at once, which can't work in a circle;
    // fields, as in First and Second, can be filled later.
    explicit Hen(Injector& injector) { injector.get<Egg>(); }
};
struct Egg {
    explicit Egg(Injector& injector) { injector.get<Hen>(); }
};

struct Friend;
// Fails while the log is empty, at a time when its companion may already point back to it.
struct Moody {
    void postConstruct() {
        if (log->text.empty()) throw std::runtime_error("not today");
    }
    Inject<Log> log;
    Inject<Friend> companion;
};
struct Friend {
    Inject<Moody> moody;
};

}  // namespace

INJECTABLE(Log)
INJECTABLE(Leaf)
INJECTABLE(Trunk)
INJECTABLE(First)
INJECTABLE(Second)
INJECTABLE(Shape)
INJECTABLE(Circle)
INJECTABLE(Drawing)
INJECTABLE(Hen)
INJECTABLE(Egg)
INJECTABLE(Moody)
INJECTABLE(Friend)

namespace {

TEST(Injector, BuildsDepthFirstAndOnlyOnce) {
    Injector injector;
    auto& trunk = injector.get<Trunk>();
    EXPECT_EQ(injector.get<Log>().text, "leaf trunk ");
    EXPECT_EQ(&injector.get<Trunk>(), &trunk);
    const auto other = injector.instantiate<Trunk>();
    EXPECT_NE(other.get(), &trunk);
    // The new trunk is separate, but its fields get the shared objects.
    EXPECT_EQ(&*other->leaf, &*trunk.leaf);
    EXPECT_EQ(&injector.get<Injector>(), &injector);
}

TEST(Injector, TwoClassesMayNameEachOther) {
    Injector injector;
    auto& first = injector.get<First>();
    EXPECT_EQ(&*first.second->first, &first);
}

TEST(Injector, AnInterfaceGetsAnObjectOfItsOwn) {
    Injector injector;
    EXPECT_THROW(injector.get<Shape>(), std::logic_error);
    injector.mapInterface<Shape, Circle>();
    // Shape is mapped already, and the backup must accept that without an error.
    injector.mapInterfaceAsBackup<Shape, Circle>();
    EXPECT_EQ(injector.get<Drawing>().shape->name(), "circle");
    // The object behind the interface is a Circle too, yet not the one that a request for Circle
    // gives.
    EXPECT_NE(dynamic_cast<Circle*>(&injector.get<Shape>()), &injector.get<Circle>());
}

TEST(Injector, NamesTheConstructorsThatNeedEachOther) {
    Injector injector;
    try {
        injector.get<Hen>();
        FAIL();
    } catch (const std::logic_error& error) {
        EXPECT_STREQ(error.what(), "constructors need each other: Hen -> Egg -> Hen");
    }
}

TEST(Injector, AFailedObjectIsBuiltAnewAtTheNextRequest) {
    Injector injector;
    injector.get<Log>();
    EXPECT_THROW(injector.get<Moody>(), std::runtime_error);
    EXPECT_EQ(injector.find<Moody>(), nullptr);
    EXPECT_EQ(injector.find<Friend>(), nullptr) << "it would hold what is gone";
    // With text in the log the same classes can be built. This time the request starts at the
    // other end of the circle.
    injector.get<Log>().text = "sun";
    EXPECT_EQ(injector.get<Friend>().moody.get(), &injector.get<Moody>());
}

TEST(Injector, ClassesThatAreNoSingletonsComeNewEachTime) {
    Injector injector;
    injector.mapNotSingleton<Log>();
    EXPECT_NE(&injector.get<Log>(), &injector.get<Log>());
    Log mine;
    // An instance given by hand takes the place of the rule that makes a new object each time.
    injector.mapInstance(mine);
    EXPECT_EQ(&injector.get<Log>(), &mine);
}

}  // namespace
}  // namespace quill
