# The second city ends on a pallet, and its boss comes once the ride has begun.
seed 7
set citycheckpointselected 1
battle 1 0
trample 200
expect onpallet == 1
expect cantwalk == 1
expect no object mcboss2
click btnpalletforward
trample 10
expect object mcboss2
expect faults = 0
