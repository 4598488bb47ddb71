#!/usr/bin/env bash
# Takes the client's services through good and bad days, see tools/service_tour.
exec "$1/bin/service_tour"
