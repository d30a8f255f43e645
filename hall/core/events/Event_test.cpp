#include "hall/core/events/Event.h"

namespace JBX {
namespace {

class ISignal : public IEvent {
public:
    virtual void OnSignal() {}
};

class Producer : public IEventProducerImpl<ISignal> {
public:
    void fire() { FireEvent(&ISignal::OnSignal); }
};

struct Listener : ISignal {
    Listener(std::string& heard, char name) : heard(heard), name(name) {}
    void OnSignal() override {
        heard += name;
        if (reaction) reaction();
    }
    std::string& heard;
    char name;
    std::function<void()> reaction;
    hall::Subscription subscription;
};

class EventTest : public testing::Test {
protected:
    std::string fire() {
        heard.clear();
        producer->fire();
        return heard;
    }

    void listen(Listener& listener) { listener.subscription = producer->AddEventHandler(&listener); }

    std::string heard;
    std::unique_ptr<Producer> producer = std::make_unique<Producer>();
    Listener a{heard, 'a'}, b{heard, 'b'}, c{heard, 'c'}, d{heard, 'd'};
};

TEST_F(EventTest, LastRegisteredHearsFirst) {
    for (auto* listener : {&a, &b, &c}) listen(*listener);
    EXPECT_EQ(fire(), "cba");
    listen(a);
    EXPECT_EQ(fire(), "acb");
}

TEST_F(EventTest, AListenerLeavesWithItsSubscription) {
    listen(a);
    {
        Listener guest(heard, 'g');
        listen(guest);
        EXPECT_EQ(fire(), "ga");
    }
    EXPECT_EQ(fire(), "a");
    Producer other;
    a.subscription = other.AddEventHandler(&a);
    EXPECT_EQ(fire(), "");
}

TEST_F(EventTest, ListenersComeAndGoWhileAnEventIsFired) {
    for (auto* listener : {&a, &b, &c}) listen(*listener);
    c.reaction = [&] {
        c.subscription = {};
        b.subscription = {};
        listen(d);
    };
    EXPECT_EQ(fire(), "ca");
    EXPECT_EQ(fire(), "da");
}

TEST_F(EventTest, AnEventEndsWithItsProducer) {
    listen(a);
    listen(b);
    b.reaction = [&] { hall::retire(std::move(producer)); };
    producer->fire();
    EXPECT_EQ(heard, "ba");
    hall::deleteRetired();
}

}  // namespace
}  // namespace JBX
