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
};

class EventTest : public testing::Test {
protected:
    std::string fire() {
        heard.clear();
        producer->fire();
        return heard;
    }

    std::string heard;
    std::unique_ptr<Producer> producer = std::make_unique<Producer>();
    Listener a{heard, 'a'}, b{heard, 'b'}, c{heard, 'c'}, d{heard, 'd'};
};

TEST_F(EventTest, LastRegisteredHearsFirst) {
    producer->AddEventHandler(&a);
    producer->AddEventHandler(&b);
    producer->AddEventHandler(&c);
    EXPECT_EQ(fire(), "cba");
    producer->AddEventHandler(&a);
    EXPECT_EQ(fire(), "acb");
}

TEST_F(EventTest, ListenersComeAndGoWhileAnEventIsFired) {
    for (auto* listener : {&a, &b, &c}) producer->AddEventHandler(listener);
    c.reaction = [&] {
        producer->RemoveEventHandler(&c);
        producer->RemoveEventHandler(&b);
        producer->AddEventHandler(&d);
    };
    EXPECT_EQ(fire(), "ca");
    EXPECT_EQ(fire(), "da");
}

TEST_F(EventTest, AnEventEndsWithItsProducer) {
    producer->AddEventHandler(&a);
    producer->AddEventHandler(&b);
    b.reaction = [&] { hall::retire(std::move(producer)); };
    producer->fire();
    EXPECT_EQ(heard, "ba");
    hall::deleteRetired();
}

}  // namespace
}  // namespace JBX
