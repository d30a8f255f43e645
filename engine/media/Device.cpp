/*
 * Holds the one device in use, which is a recording one until `useDevice` puts another in its
 * place.
 */
#include "engine/media/Device.h"

#include "engine/media/BackEnd.h"

namespace engine {
namespace {

using Seat = BackEnd<Device, RecordedDevice>;

}  // namespace

Device& device() {
    return Seat::get();
}
void useDevice(std::unique_ptr<Device> device) {
    Seat::use(std::move(device));
}
RecordedDevice& recordDevice() {
    return Seat::record();
}

}  // namespace engine
